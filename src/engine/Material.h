#pragma once

#include "engine/Maths.h"
#include "engine/Texture.h"

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// A program for the graphics card, from the list in Shaders.cpp. "Sprite" draws texture x colour.
class Shader
{
public:
    // An unknown name is logged, and gives "Sprite".
    static std::shared_ptr<const Shader> Find(std::string_view name);

    const std::string name;
    const std::string vertexSource, fragmentSource; // vertexSource is empty for the usual one

private:
    friend class Graphics;
    Shader(std::string name, std::string vertexSource, std::string fragmentSource)
        : name(std::move(name)), vertexSource(std::move(vertexSource)), fragmentSource(std::move(fragmentSource))
    {
    }
    mutable uint32_t program = 0;
};

enum class BlendMode
{
    Alpha, // premultiplied
    Additive,
    None // covers what is behind it, which costs least
};

// A shader with its inputs. An input that was never set is 0, black, the identity matrix or a black picture. Renderers
// that share a material can be drawn in one call; copy the material to change it for one renderer alone.
class Material
{
public:
    using InputId = int32_t;
    static InputId Id(std::string_view inputName); // the same for all materials; look it up once

    explicit Material(std::shared_ptr<const Shader> shader, std::shared_ptr<Texture> mainTexture = nullptr);
    // The plain material for a texture, shared by all renderers that need no other.
    static std::shared_ptr<Material> For(const std::shared_ptr<Texture>& texture, BlendMode blend = BlendMode::Alpha);

    const std::shared_ptr<const Shader>& GetShader() const { return shader; }
    void SetShader(std::shared_ptr<const Shader> newShader) { shader = std::move(newShader); }
    const std::shared_ptr<Texture>& MainTexture() const { return mainTexture; }
    void SetMainTexture(std::shared_ptr<Texture> texture) { mainTexture = std::move(texture); }

    using Value = std::variant<float, Vector4, Matrix, std::shared_ptr<Texture>>;
    void Set(InputId input, Value value);
    void Set(std::string_view inputName, Value value) { Set(Id(inputName), std::move(value)); }
    const Value* Get(InputId input) const; // null if it was never set
    bool Has(InputId input) const { return Get(input) != nullptr; }

    int32_t renderQueue = 3000;
    BlendMode blend = BlendMode::Alpha;

private:
    friend class Graphics;
    std::shared_ptr<const Shader> shader;
    std::shared_ptr<Texture> mainTexture;
    std::vector<std::pair<InputId, Value>> inputs;
};
