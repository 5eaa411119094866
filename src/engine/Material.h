#pragma once

#include "engine/Maths.h"
#include "engine/Texture.h"

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// A program for the graphics card. "Sprite" draws texture x colour; others stand in Shaders.cpp.
class Shader
{
public:
    static std::shared_ptr<const Shader> Find(std::string_view name); // logged and "Sprite" if there is none

    const std::string name;
    const std::string vertexSource, fragmentSource; // empty: the usual ones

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

// A shader with its inputs; one that was never set reads as 0, black or a black picture. Renderers that share a
// material are drawn together; copy one to change it for itself.
class Material
{
public:
    using InputId = int32_t;
    static InputId Id(std::string_view inputName); // the same for all materials; look it up once

    explicit Material(std::shared_ptr<const Shader> shader, std::shared_ptr<Texture> mainTexture = nullptr);
    // The shared plain one for a texture.
    static std::shared_ptr<Material> For(const std::shared_ptr<Texture>& texture, BlendMode blend = BlendMode::Alpha);

    const std::shared_ptr<const Shader>& GetShader() const { return shader; }
    void SetShader(std::shared_ptr<const Shader> newShader) { shader = std::move(newShader); } // keeps the queue
    const std::shared_ptr<Texture>& MainTexture() const { return mainTexture; }
    void SetMainTexture(std::shared_ptr<Texture> texture) { mainTexture = std::move(texture); }

    using Value = std::variant<float, Vector4, Matrix, std::shared_ptr<Texture>>;
    void Set(InputId input, Value value);
    void Set(std::string_view inputName, Value value) { Set(Id(inputName), std::move(value)); }
    const Value* Get(InputId input) const; // empty if it was never set
    bool Has(InputId input) const { return Get(input) != nullptr; }

    int32_t renderQueue = 3000;
    BlendMode blend = BlendMode::Alpha;

private:
    friend class Graphics;
    std::shared_ptr<const Shader> shader;
    std::shared_ptr<Texture> mainTexture;
    std::vector<std::pair<InputId, Value>> inputs;
};
