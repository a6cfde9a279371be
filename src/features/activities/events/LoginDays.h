#pragma once
#include "engine/scene/Maths.h"
#include "lang/Lang.h"

class ItemShowCompent;
class Label;
class SceneObject;

// What pages with a reward for each day share.
namespace LoginDays {

inline constexpr Color kFaded{0x93 / 255.0f, 0x93 / 255.0f, 0x93 / 255.0f, 1};

void SetIcon(ItemShowCompent& cell, int32 item, int32 count);
void SetCaption(Handle<Label> label, int32 day);
void ShowClaimed(ItemShowCompent& cell);

int32 SoulCoreOf(int32 item);  // the core that it is, or that its pieces make; 0 for anything else
void ShowFigure(int32 soulCore, Handle<SceneObject> parent, int32 sortOrder);

}  // namespace LoginDays
