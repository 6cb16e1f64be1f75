/*
 * Builds GL programs from a vertex and a fragment text and sets their uniforms. Make returns a
 * Shader even on failure; it then has no program and no uniforms, so Find gives -1 and the Set
 * calls do nothing with that. The Set methods go through Use first, because glUniform writes to
 * the current program, and `inUse` saves switching to one that is current already.
 */
#include <epoxy/gl.h>

#include "engine/base/Log.h"
#include "engine/device/Window.h"
#include "engine/draw/Gpu.h"

namespace {
// The program last chosen through Use, 0 for none. Calling glUseProgram elsewhere would make this
// wrong and let Use skip a needed switch.
unsigned inUse = 0;

unsigned Compile(GLenum stage, std::string_view name, std::string_view text,
                 std::span<const std::string_view> defines) {
    // GLSL wants #version before everything else, so the defines follow it. The #line afterwards
    // makes error messages count from the start of the given text, not from these additions.
    std::string source =
        "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n";
    for (const std::string_view define : defines) source += Format("#define {0}\n", define);
    source += "#line 1\n";
    source += text;
    const unsigned shader = glCreateShader(stage);
    const char* lines = source.c_str();
    glShaderSource(shader, 1, &lines, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    char reason[1024] = "";
    glGetShaderInfoLog(shader, sizeof(reason), nullptr, reason);
    Log::Error("the {0} stage of the shader {1} is broken: {2}", stage == GL_VERTEX_SHADER ? "vertex" : "fragment",
               name, reason);
    glDeleteShader(shader);
    // Make takes 0 as a stage that failed and was already logged.
    return 0;
}

std::vector<std::pair<std::string, int>> ListUniforms(unsigned program) {
    std::vector<std::pair<std::string, int>> list;
    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char name[128] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program, GLuint(i), sizeof(name), nullptr, &size, &type, name);
        // Asked with the full name, before the bracket is cut off: an array reported as "bones[0]"
        // is listed as "bones" with the location of its first element. Uniforms inside a block
        // have -1, which Set ignores.
        const int location = glGetUniformLocation(program, name);
        if (char* bracket = std::strchr(name, '[')) *bracket = 0;
        list.emplace_back(name, location);
    }
    // Find searches by halves and needs this order.
    std::sort(list.begin(), list.end());
    return list;
}
}  // namespace

std::shared_ptr<Shader> Shader::Make(std::string_view name, std::string_view vertex, std::string_view fragment,
                                     std::span<const std::string_view> defines) {
    std::shared_ptr<Shader> shader(new Shader);
    // Without a GPU the empty shader is a valid result, not an error.
    if (!Gpu::IsOn()) return shader;
    const unsigned stages[] = {Compile(GL_VERTEX_SHADER, name, vertex, defines),
                               Compile(GL_FRAGMENT_SHADER, name, fragment, defines)};
    const unsigned program = glCreateProgram();
    for (const unsigned stage : stages) {
        if (stage) glAttachShader(program, stage);
        // An attached stage lives on until its program is deleted, and GL ignores a 0 here.
        glDeleteShader(stage);
    }
    glLinkProgram(program);
    GLint fine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &fine);
    if (fine) {
        shader->program = program;
        shader->uniforms = ListUniforms(program);
        return shader;
    }
    char reason[1024] = "";
    glGetProgramInfoLog(program, sizeof(reason), nullptr, reason);
    // A failed stage makes linking fail too, but Compile has logged the cause, so this speaks up
    // just for errors between two good stages.
    if (stages[0] && stages[1]) Log::Error("the shader {0} cannot be linked: {1}", name, reason);
    glDeleteProgram(program);
    return shader;
}

Shader::~Shader() {
    if (!program || !Window::HasContext()) return;
    // GL may give the number to a new program later, and Use would then take that one for current.
    if (inUse == program) inUse = 0;
    glDeleteProgram(program);
}

void Shader::Use() const {
    if (!program || inUse == program) return;
    glUseProgram(program);
    inUse = program;
}

int Shader::Find(std::string_view uniform) const {
    // Yields the first name not below the wanted one, which may be a different name, hence the
    // comparison afterwards.
    const auto found = std::lower_bound(uniforms.begin(), uniforms.end(), uniform,
                                        [](const auto& entry, std::string_view name) { return entry.first < name; });
    return found != uniforms.end() && found->first == uniform ? found->second : -1;
}

void Shader::Set(int uniform, int value) const {
    if (uniform < 0) return;
    Use();
    glUniform1i(uniform, value);
}
void Shader::Set(int uniform, float value) const {
    if (uniform < 0) return;
    Use();
    glUniform1f(uniform, value);
}
void Shader::Set(int uniform, Vec2 value) const {
    if (uniform < 0) return;
    Use();
    glUniform2f(uniform, value.x, value.y);
}
void Shader::Set(int uniform, Vec3 value) const {
    if (uniform < 0) return;
    Use();
    glUniform3f(uniform, value.x, value.y, value.z);
}
// A single value goes as a span of one; on an array it sets the element at that location.
void Shader::Set(int uniform, Vec4 value) const { Set(uniform, std::span<const Vec4>(&value, 1)); }
void Shader::Set(int uniform, Color value) const { Set(uniform, Vec4(value.r, value.g, value.b, value.a)); }
void Shader::Set(int uniform, const Mat4& value) const { Set(uniform, std::span<const Mat4>(&value, 1)); }

void Shader::Set(int uniform, std::span<const Vec4> values) const {
    // An empty span has no first element whose address could be taken below.
    if (uniform < 0 || values.empty()) return;
    Use();
    glUniform4fv(uniform, GLsizei(values.size()), &values[0].x);
}
void Shader::Set(int uniform, std::span<const Mat4> values) const {
    if (uniform < 0 || values.empty()) return;
    Use();
    // No transposing: Mat4 stores column after column, as GL expects.
    glUniformMatrix4fv(uniform, GLsizei(values.size()), GL_FALSE, &values[0][0].x);
}
