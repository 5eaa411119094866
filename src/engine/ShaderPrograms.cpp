/*
 * Turns a shader's source into an OpenGL program when a batch first needs it, and sets the OpenGL
 * state for drawing that batch. UseBatch picks the shader, lets CompileProgram build it while its
 * `program` is 0, and then sends the view, the material's inputs, the textures and the blending.
 * FindInputs lists the uniforms once after linking, so later batches only walk that list. Except
 * for ForgetPrograms, the functions need a current OpenGL context.
 */
#include "engine/Graphics.h"
#include "engine/Log.h"
#include "engine/Material.h"

#include <GLES3/gl3.h>

// viewAxes holds the steps on the screen for one unit of x (xy) and of y (zw). With viewAxes (0.5,
// 0, 0, 0.25) and viewOrigin (-1, -1), the position (2, 4) lands at (0, 0), the middle of the
// view.
constexpr std::string_view usualVertexSource = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 pictureUv;
layout(location = 2) in vec4 vertexColor;
uniform vec4 viewAxes;
uniform vec2 viewOrigin;
out vec4 color; // before uv: the fast way of Mesa 22.3's software renderer reads only two channels otherwise
out vec2 uv;
void main()
{
    gl_Position = vec4(position.x * viewAxes.xy + position.y * viewAxes.zw + viewOrigin, 0.0, 1.0);
    uv = pictureUv;
    color = vertexColor;
}
)";

// Put before each fragment source, which therefore must not have a #version line of its own. A
// shader's own vertex source must bring one.
constexpr std::string_view fragmentHead = R"(#version 300 es
precision highp float;
precision highp sampler2D;
uniform sampler2D _MainTex;
in vec4 color;
in vec2 uv;
out vec4 pixel;
)";

// A linked program and the inputs that it takes from a material.
struct Program
{
    struct Input
    {
        Material::InputId id;
        GLint location;
        GLenum type;
        GLint unit; // texture unit, if the input is a picture
    };

    GLuint handle = 0;
    // OpenGL ignores values sent to location -1, so a program may lack these uniforms.
    GLint viewAxes = -1, viewOrigin = -1;
    std::vector<Input> inputs;
};
static std::vector<Program> programs; // Shader::program is the index in this list, plus 1
static std::vector<const Shader*> compiledShaders;

static GLuint Compile(GLenum kind, const std::string& source, const std::string& shaderName)
{
    const GLuint part = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(part, 1, &text, nullptr);
    glCompileShader(part);
    GLint isGood = 0;
    glGetShaderiv(part, GL_COMPILE_STATUS, &isGood);
    if (isGood)
        return part;

    std::array<char, 400> reason{};
    glGetShaderInfoLog(part, reason.size(), nullptr, reason.data());
    Log::Error("The shader " + shaderName + " doesn't compile: " + reason.data());
    glDeleteShader(part);
    return 0;
}

static GLuint Link(GLuint vertexPart, GLuint fragmentPart, const std::string& shaderName)
{
    const GLuint handle = glCreateProgram();
    glAttachShader(handle, vertexPart);
    glAttachShader(handle, fragmentPart);
    glLinkProgram(handle);
    GLint isGood = 0;
    glGetProgramiv(handle, GL_LINK_STATUS, &isGood);
    if (isGood)
        return handle;

    Log::Error("The parts of the shader " + shaderName + " don't fit together");
    glDeleteProgram(handle);
    return 0;
}

static void FindInputs(Program& program)
{
    // Further pictures get the units 1, 2 and so on, in the order in which OpenGL lists them.
    GLint count = 0, pictures = 1; // unit 0 is _MainTex
    glGetProgramiv(program.handle, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; i++)
    {
        std::array<char, 100> name{};
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program.handle, static_cast<GLuint>(i), name.size(), nullptr, &size, &type, name.data());
        const GLint location = glGetUniformLocation(program.handle, name.data());
        const std::string_view text = name.data();
        if (text == "viewAxes")
            program.viewAxes = location;
        else if (text == "viewOrigin")
            program.viewOrigin = location;
        else if (text != "_MainTex")
            program.inputs.push_back({Material::Id(text), location, type, type == GL_SAMPLER_2D ? pictures++ : 0});
    }
}

void Graphics::ForgetPrograms()
{
    // Both lists and the shaders' numbers must be reset together, or a shader would keep an index
    // into an empty list. No OpenGL call is made here.
    for (const Shader* shader : compiledShaders)
        shader->program = 0;
    compiledShaders.clear();
    programs.clear();
}

// Sets the shader's `program`: its own, or that of "Sprite" if its own can't be compiled.
void Graphics::CompileProgram(const Shader& shader)
{
    const std::string vertexSource(shader.vertexSource.empty() ? usualVertexSource : shader.vertexSource);
    const std::string fragmentSource = std::string(fragmentHead) + shader.fragmentSource;
    const GLuint vertexPart = Compile(GL_VERTEX_SHADER, vertexSource, shader.name);
    const GLuint fragmentPart = Compile(GL_FRAGMENT_SHADER, fragmentSource, shader.name);
    Program program;
    if (vertexPart && fragmentPart)
        program.handle = Link(vertexPart, fragmentPart, shader.name);
    // A linked program keeps its parts until it is deleted itself, and OpenGL ignores the 0 of a
    // part that failed.
    glDeleteShader(vertexPart);
    glDeleteShader(fragmentPart);
    // Done before the fallback returns, so that ForgetPrograms also resets shaders that borrow the
    // program of "Sprite".
    compiledShaders.push_back(&shader);

    const auto plain = Shader::Find("Sprite");
    // "Sprite" has no fallback, and the comparison keeps it from calling itself without end. If it
    // fails, its entry is stored with handle 0, so it isn't compiled again for each batch.
    if (!program.handle && plain.get() != &shader)
    {
        if (!plain->program)
            CompileProgram(*plain);
        shader.program = plain->program;
        return;
    }
    FindInputs(program);
    programs.push_back(std::move(program));
    shader.program = static_cast<uint32_t>(programs.size());
}

static void SetInput(const Program::Input& input, const Material::Value* value)
{
    // The fallback's type decides which type the value must have; a missing value or one of
    // another type gives the fallback. It must be sent too, since a program keeps its uniforms and
    // would otherwise show the previous material's value.
    const auto number = [&](auto fallback) {
        const auto* found = value ? std::get_if<decltype(fallback)>(value) : nullptr;
        return found ? *found : fallback;
    };
    if (input.type == GL_FLOAT)
        glUniform1f(input.location, number(0.0f));
    else if (input.type == GL_FLOAT_VEC4)
    {
        const Vector4 vector = number(Vector4{0, 0, 0, 1});
        glUniform4f(input.location, vector.x, vector.y, vector.z, vector.w);
    }
    else if (input.type == GL_FLOAT_MAT4)
    {
        const Matrix m = number(Matrix{});
        // OpenGL expects column after column: the three axes, then the origin, with the last row
        // 0, 0, 0, 1 filled in.
        const std::array<float, 16> columns{
            m.right.x,   m.right.y,   m.right.z,   0, m.up.x,     m.up.y,     m.up.z,     0,
            m.forward.x, m.forward.y, m.forward.z, 0, m.origin.x, m.origin.y, m.origin.z, 1};
        glUniformMatrix4fv(input.location, 1, GL_FALSE, columns.data());
    }
}

void Graphics::UseBatch(const FrameDrawList::Batch& batch, const ViewUniforms& view)
{
    static const auto sprite = Shader::Find("Sprite"), whiteSprite = Shader::Find("WhiteSprite");
    const Material& material = *batch.material;
    const Shader& shader = material.shader == sprite && batch.isWhite ? *whiteSprite : *material.shader;
    if (!shader.program)
        CompileProgram(shader);
    // Taken only after compiling, which may grow the list and move its programs.
    const Program& program = programs[shader.program - 1];
    glUseProgram(program.handle);
    glUniform4fv(program.viewAxes, 1, view.axes.data());
    glUniform2fv(program.viewOrigin, 1, view.origin.data());

    for (const Program::Input& input : program.inputs)
    {
        const Material::Value* value = material.Get(input.id);
        if (input.type != GL_SAMPLER_2D)
        {
            SetInput(input, value);
            continue;
        }
        const auto* picture = value ? std::get_if<std::shared_ptr<Texture>>(value) : nullptr;
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(input.unit));
        // A sampler without a picture from the material gets the black one, not whatever an
        // earlier batch left in that unit.
        BindTexture(picture && *picture ? **picture : *Texture::Black());
        glUniform1i(input.location, input.unit);
    }

    // _MainTex is never assigned a unit, because samplers start at unit 0.
    glActiveTexture(GL_TEXTURE0);
    BindTexture(material.mainTexture ? *material.mainTexture : *Texture::White(), batch.level);
    if (material.blend == BlendMode::None)
    {
        glDisable(GL_BLEND);
        return;
    }
    glEnable(GL_BLEND);
    // Colours are premultiplied, so the source counts fully. A source of 0.5 with alpha 0.5 over
    // 0.8 gives 0.5 + 0.8 * 0.5 = 0.9; additive blending gives 1.3 before any clamping.
    glBlendFunc(GL_ONE, material.blend == BlendMode::Additive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
}
