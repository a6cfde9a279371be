/*
 * Makes the framebuffers that a scene is painted into, and keeps OpenGL textures for pictures that
 * cameras draw or files bring. A Canvas builds its frames once and frees them with itself, so
 * another size needs another Canvas. The other pictures live in static tables filled on demand:
 * FrameOf makes or remakes the frame of a texture, and PictureOf finds that picture or uploads
 * loaded pixels. A current OpenGL context is needed throughout, even in the destructor.
 */
#include "show/Canvas.h"

#include <map>

#include "engine/render/RenderTexture.h"

Canvas::Canvas(int width, int height, int samples, bool isSimple)
    : width(width), height(height), samples(samples), isSimple(isSimple) {
  GLint most = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  // Attaches to whatever framebuffer is bound, so smooth has to be bound before. The samples are
  // cut to what the driver allows: 8 asked with a limit of 4 makes 4, though the member still says
  // 8.
  auto buffer = [&](GLenum format, GLenum place) {
    GLuint made = 0;
    glGenRenderbuffers(1, &made);
    glBindRenderbuffer(GL_RENDERBUFFER, made);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(samples, most), format, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, made);
    return made;
  };
  if (samples) {
    glGenFramebuffers(1, &smooth);
    glBindFramebuffer(GL_FRAMEBUFFER, smooth);
    smoothColor_ = buffer(isSimple ? GL_RGBA8 : GL_RGBA16F, GL_COLOR_ATTACHMENT0);
    smoothDepth_ = buffer(GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
  }

  glGenFramebuffers(1, &plain);
  glBindFramebuffer(GL_FRAMEBUFFER, plain);
  if (isSimple) {
    // Its bytes stand in the order of displays: llvmpipe enlarges no other in its quick way.
    color = Gl::NewPicture(width, height, GL_RGBA, GL_BGRA, GL_UNSIGNED_BYTE, GL_LINEAR);
  } else {
    color = Gl::NewPicture(width, height, GL_RGBA16F, GL_RGBA, GL_FLOAT, GL_LINEAR);
    // The filter below reads smaller levels, and without them the texture would be incomplete.
    // They hold nothing of a scene yet and have to be made again after painting.
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  }
  depth = Gl::NewPicture(width, height, GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, GL_NEAREST);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color, 0);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth, 0);

  glGenFramebuffers(1, &shadeFrame);
  glBindFramebuffer(GL_FRAMEBUFFER, shadeFrame);
  // Half the size each way, but at least 1: a width of 1 would be halved to 0.
  shade = Gl::NewPicture(std::max(width / 2, 1), std::max(height / 2, 1), GL_R8, GL_RED, GL_UNSIGNED_BYTE, GL_LINEAR);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, shade, 0);
}

Canvas::~Canvas() {
  GLuint frames[] = {smooth, plain, shadeFrame}, buffers[] = {smoothColor_, smoothDepth_},
         pictures[] = {color, depth, shade};
  // OpenGL passes over names that are 0, so a canvas without samples needs no case of its own.
  glDeleteFramebuffers(3, frames);
  glDeleteRenderbuffers(2, buffers);
  glDeleteTextures(3, pictures);
}

namespace {

struct Target {
  Handle<const RenderTexture> texture;
  GLuint frame = 0, picture = 0;
  int width = 0, height = 0;
  void Free() const {
    glDeleteFramebuffers(1, &frame);
    glDeleteTextures(1, &picture);
  }
};
std::map<const Texture*, Target> targets;

}  // namespace

GLuint Targets::FrameOf(const RenderTexture& texture, int width, int height) {
  Target& target = targets[&texture];
  // A frame kept from before is returned without being bound; a new one is still bound on return.
  if (target.texture && target.width == width && target.height == height) return target.frame;
  if (target.frame) target.Free();
  target = {&texture, 0, 0, width, height};
  // Erasing from a map leaves references to its other entries valid, so target can be filled
  // afterwards.
  std::erase_if(targets, [&target](auto& entry) {  // of screens that have closed
    const Target& other = entry.second;
    if (&other == &target || (other.texture && other.texture->IsCreated())) return false;
    other.Free();
    return true;
  });
  glGenFramebuffers(1, &target.frame);
  glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
  target.picture = Gl::NewPicture(width, height, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, GL_LINEAR);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.picture, 0);
  return target.frame;
}

// Those of files go to the graphics once, and leave them when nobody holds them any more.
static GLuint Upload(const Texture2D& texture) {
  struct Picture {
    std::weak_ptr<const Texture2D::Bytes> pixels;
    GLuint id;
  };
  static std::vector<Picture> pictures;
  // Compared by the shared bytes, so textures that hold the same ones share one upload. An expired
  // entry locks to null and matches nothing, as PictureOf lets no null through.
  for (auto& picture : pictures)
    if (picture.pixels.lock() == texture.picture) return picture.id;
  std::erase_if(pictures, [](auto& picture) {
    if (picture.pixels.expired()) glDeleteTextures(1, &picture.id);
    return picture.pixels.expired();
  });
  const GLuint id = Gl::NewPicture(texture.width, texture.height, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, GL_LINEAR);
  // A copy, because others share these bytes. A part of 200 under a cover of 128 becomes 200 * 128
  // / 255 = 100.
  Texture2D::Bytes pixels = *texture.picture;
  for (size_t i = 0; i + 3 < pixels.size(); i += 4)
    for (size_t part = i; part < i + 3; part++)
      pixels[part] = static_cast<uint8>(pixels[part] * pixels[i + 3] / 255);  // multiplied with their cover
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, texture.width, texture.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  pictures.push_back({texture.picture, id});
  return id;
}

GLuint Targets::PictureOf(const Texture* texture) {
  if (auto* picture = dynamic_cast<const Texture2D*>(texture); picture && picture->picture) return Upload(*picture);
  auto found = targets.find(texture);
  return found == targets.end() || !found->second.texture ? 0 : found->second.picture;
}
