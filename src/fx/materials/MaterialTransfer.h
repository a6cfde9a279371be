#pragma once
#include "engine/render/Renderer.h"

// Copies of a pattern for one renderer, each with the textures and values that make up the look of the material whose
// place it takes. Some characters keep single materials.
std::vector<Handle<Material>> DressedCopies(const SceneObject& character, const Renderer& renderer,
                                            const std::vector<Handle<Material>>& worn, const Material& pattern,
                                            bool isHurt);
