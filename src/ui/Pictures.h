#pragma once
#include <string>

#include "Forward.h"
#include "lang/Action.h"
#include "lang/Pointers.h"

class Sprite;
class Sprite2D;
class SpriteRenderer;

// Pictures that change with the language of the words. The callbacks come once the new picture shows.
namespace CommonUtil {

const std::string& SwitchPictureString(Ptr<Data::PictureSwitch> row);

// Without a row for the id the id itself names the picture; an atlas sprite then calls nothing back.
void PictureSwitch(Handle<Sprite> sprite, const std::string& id, Action<> done = nullptr);
void PictureSwitch(Handle<Sprite2D> sprite, const std::string& id, Action<> done = nullptr);
void PictureSwitch(Handle<SpriteRenderer> sprite, const std::string& id, Action<> done = nullptr);

void LoadSprite(const std::string& path, Handle<Sprite2D> sprite, Action<> done = nullptr);
void LoadSprite(const std::string& path, Handle<SpriteRenderer> sprite, Action<> done = nullptr);
void LoadSprite(const std::string& atlasPath, const std::string& spriteName, Handle<Sprite> sprite,
                Action<> done = nullptr);

}  // namespace CommonUtil
