#include "engine/Log.h"
#include "engine/Material.h"

#include <array>

// A fragment shader finds its picture in _MainTex, the place in the picture in `uv`, and the vertex's premultiplied
// colour in `color`. The colour that it writes is premultiplied too. A material's input sets the uniform of the same
// name.
std::shared_ptr<const Shader> Shader::Find(std::string_view name)
{
    const auto make = [](const char* shaderName, const char* fragmentSource, const char* vertexSource = "") {
        return std::shared_ptr<const Shader>(new Shader(shaderName, vertexSource, fragmentSource));
    };
    static const std::array shaders{
        make("Sprite", R"(
void main() { pixel = color * texture(_MainTex, uv); }
)"),

        // "Sprite" without the vertex's colour. Graphics::UseBatch uses it instead where that colour is white.
        make("WhiteSprite", R"(
void main() { pixel = texture(_MainTex, uv); }
)"),

        // Draws a part of _MainTex. _MainTex_ST holds the part's width, height, smallest u and smallest v.
        make("SpritePart", R"(
uniform vec4 _MainTex_ST;
void main() { pixel = color * texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw); }
)"),

        // For shapes without a picture.
        make("Fill", R"(
void main() { pixel = color; }
)"),

        // Dims the picture and tints it with the vertex's colour. _GrayscaleFactor is the strength of the effect, from
        // 0 to 1.
        make("Flat/BlendVertexColorGrayscaleColorize", R"(
uniform float _GrayscaleFactor;
void main()
{
    const float keptColour = 0.48, keptLight = 0.12, tintShare = 0.28;
    vec4 picture = texture(_MainTex, uv);
    float luma = dot(picture.rgb, vec3(0.299, 0.587, 0.114));
    vec3 sunken = picture.rgb * keptColour + luma * keptLight;
    vec3 tint = color.rgb * picture.a * tintShare * _GrayscaleFactor;
    pixel = vec4(mix(picture.rgb, sunken, _GrayscaleFactor) * color.a + tint, picture.a * color.a);
}
)"),

        // A body part with up to two pictures laid over it and two cut out of it. _Rect is each picture's place in its
        // own texture, and _Transform maps the body part's `uv` to that texture.
        make("MaskedSlot", R"(
uniform sampler2D _MaskedFill0, _MaskedFill1, _MaskedCut0, _MaskedCut1;
uniform vec4 _MaskedFill0_Rect, _MaskedFill1_Rect, _MaskedCut0_Rect, _MaskedCut1_Rect;
uniform mat4 _MaskedFill0_Transform, _MaskedFill1_Transform, _MaskedCut0_Transform, _MaskedCut1_Transform;
vec4 Masked(sampler2D picture, vec4 rect, mat4 transform)
{
    vec2 place = (transform * vec4(uv, 0.0, 1.0)).xy;
    vec2 share = (place - rect.xy) / max(rect.zw, vec2(1e-6));
    bool isInside = all(greaterThanEqual(share, vec2(0.0))) && all(lessThan(share, vec2(1.0)));
    return isInside ? textureLod(picture, place, 0.0) : vec4(0.0);
}
void main()
{
    pixel = color * texture(_MainTex, uv);
    vec4 fill = Masked(_MaskedFill0, _MaskedFill0_Rect, _MaskedFill0_Transform);
    pixel.rgb = mix(pixel.rgb, fill.rgb / max(fill.a, 1e-3) * pixel.a, fill.a);
    fill = Masked(_MaskedFill1, _MaskedFill1_Rect, _MaskedFill1_Transform);
    pixel.rgb = mix(pixel.rgb, fill.rgb / max(fill.a, 1e-3) * pixel.a, fill.a);
    pixel *= 1.0 - Masked(_MaskedCut0, _MaskedCut0_Rect, _MaskedCut0_Transform).a;
    pixel *= 1.0 - Masked(_MaskedCut1, _MaskedCut1_Rect, _MaskedCut1_Transform).a;
}
)"),

        // A picture that is visible only where all its masks (up to three) cover it.
        make("MaskedSprite", R"(
in vec2 worldPlace;
uniform sampler2D _Mask0, _Mask1, _Mask2;
uniform vec4 _Mask0_Rect, _Mask1_Rect, _Mask2_Rect;
uniform mat4 _Mask0_Transform, _Mask1_Transform, _Mask2_Transform;
float Shown(sampler2D mask, vec4 rect, mat4 transform)
{
    if (rect.z == 0.0)
        return 1.0; // there is none
    vec2 place = (transform * vec4(worldPlace, 0.0, 1.0)).xy;
    vec2 share = (place - rect.xy) / rect.zw;
    bool isInside = all(greaterThanEqual(share, vec2(0.0))) && all(lessThan(share, vec2(1.0)));
    return isInside ? textureLod(mask, place, 0.0).a : 0.0;
}
void main()
{
    pixel = color * texture(_MainTex, uv) * Shown(_Mask0, _Mask0_Rect, _Mask0_Transform) *
            Shown(_Mask1, _Mask1_Rect, _Mask1_Transform) * Shown(_Mask2, _Mask2_Rect, _Mask2_Transform);
}
)",
             R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 pictureUv;
layout(location = 2) in vec4 vertexColor;
uniform vec4 viewAxes;
uniform vec2 viewOrigin;
out vec4 color;
out vec2 uv;
out vec2 worldPlace;
void main()
{
    gl_Position = vec4(position.x * viewAxes.xy + position.y * viewAxes.zw + viewOrigin, 0.0, 1.0);
    uv = pictureUv;
    color = vertexColor;
    worldPlace = position;
}
)"),

        // A ring-shaped wave that distorts the drawn picture and weakens as it grows. Lengths are shares of the
        // picture's width.
        make("Custom/WaveExplosion", R"(
uniform float _CenterX, _CenterY, _Radius, _Wavewidth, _Waveconvex;
void main()
{
    vec2 size = vec2(textureSize(_MainTex, 0)), shares = vec2(1.0, size.y / size.x);
    vec2 way = (uv - vec2(_CenterX, _CenterY)) * shares;
    float distance = length(way), halfWidth = max(_Wavewidth / 2.0, 1e-4);
    float crest = smoothstep(1.0, 0.0, abs(distance - _Radius) / halfWidth) / (1.0 + 60.0 * _Radius * _Radius);
    vec2 shift = way / max(distance, 1e-4) * crest * 3.0 * _Waveconvex * _Wavewidth;
    pixel = texture(_MainTex, uv - shift / shares);
    pixel.rgb += crest * crest * _Waveconvex;
}
)"),

        // The picture's shape, filled with the vertex's colour. max() changes nothing, but keeps Mesa 22.3's software
        // renderer from taking its fast path, which would read the wrong channel.
        make("Solid", R"(
void main() { pixel = max(color * texture(_MainTex, uv).a, vec4(0.0)); }
)"),
    };

    for (const auto& shader : shaders)
        if (shader->name == name)
            return shader;
    Log::Error("There is no shader " + std::string(name));
    return shaders.front();
}
