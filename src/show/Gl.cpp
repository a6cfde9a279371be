/*
 * Wraps shaders, their values and textures of OpenGL. A Program compiles and links its two texts
 * when it is made, so a context must be current by then. Afterwards Use comes before Set, because
 * a value goes to the program in use. Errors of compiling and linking end in Give.
 */
#include "show/Gl.h"

#include <regex>

#include "lang/Abandon.h"

static GLuint Compile(GLenum kind, const std::string& text) {
  GLuint shader = glCreateShader(kind);
  // The version has to stand first in a shader, so it is put in front here and the texts come
  // without one.
  const char* parts[] = {"#version 330 core\n", text.c_str()};
  glShaderSource(shader, 2, parts, nullptr);
  glCompileShader(shader);
  GLint ok = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
  if (ok) return shader;
  char log[2000] = "";
  glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  Give(std::string("shader: ") + log);
}

// llvmpipe looks up each number of a uniform anew for every pixel, but what a face's last corner says only once for the
// face. So the vertex shader hands them on; with many small faces that would cost more.
static void HandOn(std::string& vertex, std::string& fragment) {
  // Samplers don't match and stay uniforms, since they can't be passed between shaders.
  static const std::regex kValues(R"(uniform (float|int|vec\d|mat4) ([^;]+);)"), kName(R"((\w+)(\[\w+\])?)");
  std::string handed, rest = fragment;
  fragment.clear();
  // The shader's own main becomes Place, which the new main at the end calls before it hands the
  // values on.
  vertex = "#define main Place\n" + vertex + "\n#undef main\n";
  for (std::smatch values; std::regex_search(rest, values, kValues); rest = values.suffix()) {
    const std::string type = values[1], names = values[2];
    fragment += values.prefix();
    for (std::sregex_iterator name(names.begin(), names.end(), kName), end; name != end; ++name) {
      const std::string own = (*name)[1], size = (*name)[2];
      // For "uniform float glow;" the vertex shader gets "flat out float handed_glow;" and the
      // fragment shader reads that. The define lets its body go on saying glow.
      vertex += "uniform " + type + " " + own + size + "; flat out " + type + " handed_" + own + size + ";\n";
      fragment += "flat in " + type + " handed_" + own + size + ";\n#define " + own + " handed_" + own + "\n";
      handed += "handed_" + own + " = " + own + ";\n";
    }
  }
  fragment += rest;
  vertex += "void main() {\nPlace();\n" + handed + "}";
}

Program::Program(std::string vertex, std::string fragment, Faces faces) : id_(glCreateProgram()) {
  if (faces == Faces::Few && Gl::IsSoftware()) HandOn(vertex, fragment);
  for (GLuint shader : {Compile(GL_VERTEX_SHADER, vertex), Compile(GL_FRAGMENT_SHADER, fragment)}) {
    glAttachShader(id_, shader);
    // Only marked for deletion: it lives on as long as it is attached to the program.
    glDeleteShader(shader);
  }
  glLinkProgram(id_);
  GLint ok = 0;
  glGetProgramiv(id_, GL_LINK_STATUS, &ok);
  if (!ok) Give("shaders don't fit each other");
}

void Program::Use() const { glUseProgram(id_); }

GLint Program::Place(const char* name) {
  // The key is a view of the name, not a copy, so the name must outlive the program. A name the
  // shaders don't use is remembered as -1, which OpenGL ignores when it is set.
  auto [place, isNew] = places_.try_emplace(name, 0);
  if (isNew) place->second = glGetUniformLocation(id_, name);
  return place->second;
}

void Program::Set(const char* name, int value) { glUniform1i(Place(name), value); }
void Program::Set(const char* name, float value) { glUniform1f(Place(name), value); }
void Program::Set(const char* name, Vector2 value) { glUniform2f(Place(name), value.x, value.y); }
void Program::Set(const char* name, Vector3 value) { glUniform3f(Place(name), value.x, value.y, value.z); }
void Program::Set(const char* name, Vector4 value) { glUniform4f(Place(name), value.x, value.y, value.z, value.w); }
void Program::Set(const char* name, const Matrix4x4& value) {
  // The matrix lies in memory row by row, OpenGL expects columns, so it is transposed on the way.
  glUniformMatrix4fv(Place(name), 1, GL_TRUE, &value.m[0][0]);
}
void Program::Set(const char* name, const Vector4* values, int count) { glUniform4fv(Place(name), count, &values->x); }

GLuint Gl::NewPicture(int width, int height, GLint inside, GLenum format, GLenum type, GLint filter) {
  GLuint picture = 0;
  glGenTextures(1, &picture);
  // The new picture stays bound to the active unit, in place of what was there.
  glBindTexture(GL_TEXTURE_2D, picture);
  glTexImage2D(GL_TEXTURE_2D, 0, inside, width, height, 0, format, type, nullptr);
  // Must be set: the usual filter wants smaller levels, and without them the picture would count
  // as incomplete.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  return picture;
}

void Gl::Bind(int unit, GLuint picture) {
  glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
  glBindTexture(GL_TEXTURE_2D, picture);
}

bool Gl::IsSoftware() {
  const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  return name.starts_with("llvmpipe") || name.starts_with("softpipe");
}
