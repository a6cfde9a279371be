#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/SceneObject.h"
#include "lang/Action.h"

class Label;

// What the large dialogue screen and the small box do with the rows of the story.
namespace PlotRow {

// Of whoever speaks: "role_{hero}" is the player's own hero.
std::string OfHero(const std::string& text);
// In the language of the words, with the keys in force. What stands between two "|" isn't for guests of a fight.
std::string LineOf(const Data::PlotDialog& row);
Color ColorOf(const std::string& bytes,
              Color otherwise = {192 / 255.0f, 193 / 255.0f, 185 / 255.0f, 1});  // "255;0;0;255"

// A box comes from one side, or out of nothing, and leaves the same way; by the kind of its animation. In real time.
void Move(Handle<SceneObject> box, int32 kind, bool in, Action<> then);

void Stop(Handle<SceneObject> box);  // where it is; nothing follows

// Letter by letter, while the game may stand. Colours and the like, in brackets, never show half typed.
Routine Type(Handle<Label> label, std::string line, float seconds);

}  // namespace PlotRow
