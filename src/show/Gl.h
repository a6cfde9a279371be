#pragma once
#define GL_GLEXT_PROTOTYPES
#include <GL/glcorearb.h>

#include <string>
#include <unordered_map>

#include "engine/scene/Maths.h"

// A pair of shaders with their values.
class Program {
 public:
  enum class Faces { Many, Few };
  Program(std::string vertex, std::string fragment, Faces faces = Faces::Many);
  void Use() const;
  void Set(const char* name, int value);
  void Set(const char* name, float value);
  void Set(const char* name, Vector2 value);
  void Set(const char* name, Vector3 value);
  void Set(const char* name, Vector4 value);
  void Set(const char* name, const Matrix4x4& value);
  void Set(const char* name, const Vector4* values, int count);

 private:
  GLint Place(const char* name);
  GLuint id_;
  std::unordered_map<std::string_view, GLint> places_;  // by literals
};

struct Gl {
  // An empty picture; its edges go on beyond them.
  static GLuint NewPicture(int width, int height, GLint inside, GLenum format, GLenum type, GLint filter);
  static void Bind(int unit, GLuint picture);
  static bool IsSoftware();  // there is no graphics card
  static inline bool isDry = false;  // nobody sees what would be drawn
};
