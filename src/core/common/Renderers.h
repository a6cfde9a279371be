#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/Handle.h"

class Renderer;
class SceneObject;
class SkinnedMeshRenderer;

// What shows an object and all below it.
namespace CommonUtil {

void GetAllRenderer(Handle<SceneObject> node, std::vector<Handle<Renderer>>& renderers);  // appends
// The first that wears a material of its own by this name, and the material's place; absent and 0 without one.
std::pair<Handle<SkinnedMeshRenderer>, int32> FindChildrenRender(Handle<SceneObject> node, const std::string& material);
void ChangeColor(const std::vector<Handle<Renderer>>& renderers, Color color, float power);  // light from the side
void ChangeColor(Handle<SceneObject> node, Color color, float power);
void ShowMeshRender(Handle<SceneObject> node, bool show);  // inactive objects are left alone
void SetParticlesSpeed(Handle<SceneObject> node, float speed);

}  // namespace CommonUtil
