/*
 * Puts pictures on sprites by the language of the words. PictureSwitch looks an id up in the
 * table, picks the text for the language and reads it by the row's type: a sprite of the same
 * atlas, an atlas with a sprite, or a picture of its own. LoadSprite fetches what has to be
 * loaded, and its target changes only when that has arrived.
 */
#include "ui/Pictures.h"

#include "app/AppGlobal.h"
#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "data/data_picture_switch.pb.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"

namespace CommonUtil {

// What the text of a row names.
enum SwitchType { InSameAtlas = 1, InAtlas = 2, StandAlone = 3 };

const std::string& SwitchPictureString(Ptr<Data::PictureSwitch> row) {
  switch (AppGlobal::WordsLanguage) {
    case LanguageType::ja: return row->japanese();
    case LanguageType::zh_TW: return row->traditional_chinese();
    case LanguageType::en: return row->english();
    // Any language without a case of its own reads the Chinese column.
    default: return row->chinese();
  }
}

void PictureSwitch(Handle<Sprite> sprite, const std::string& id, Action<> done) {
  auto row = DataManager::Instance()->GetPictureSwitchByID(id);
  if (!row) {
    // An id without a row is itself the name of a sprite in the atlas that is already set.
    sprite->spriteName = id;
    return;
  }
  const std::string& text = SwitchPictureString(row);
  if (row->switch_type() == InSameAtlas) {
    sprite->spriteName = text;
    done();
  } else if (row->switch_type() == InAtlas) {
    // The text is an atlas and a sprite with one comma between: "a,b" gives two parts and loads,
    // while "a" or "a,b,c" only logs an error.
    auto parts = Split(text, ',');
    if (parts.size() == 2)
      LoadSprite(parts[0], parts[1], sprite, done);
    else
      Console::Error("A picture switch has an incomplete text: " + id);
  } else {
    Console::Error("A picture switch has an unknown type: " + id);
  }
}

template <class Target>
static void SwitchStandAlone(Handle<Target> sprite, const std::string& id, Action<> done) {
  auto row = DataManager::Instance()->GetPictureSwitchByID(id);
  // No row is fine here: the id then serves as the path. Only a row of another type is refused.
  if (row && row->switch_type() != StandAlone)
    Console::Error("A picture switch has an unknown type: " + id);
  else
    LoadSprite(row ? SwitchPictureString(row) : id, sprite, done);
}

void PictureSwitch(Handle<Sprite2D> sprite, const std::string& id, Action<> done) {
  SwitchStandAlone(sprite, id, std::move(done));
}
void PictureSwitch(Handle<SpriteRenderer> sprite, const std::string& id, Action<> done) {
  SwitchStandAlone(sprite, id, std::move(done));
}

template <class Target>
static void LoadStandAlone(const std::string& path, Handle<Target> sprite, Action<> done) {
  ResourceManager::Instance()->Load2dSprite(path, [sprite, done](Handle<SpriteAsset> loaded) {
    if (!sprite) return;  // gone meanwhile
    sprite->sprite = loaded;
    // A tint left from before would colour the new picture.
    sprite->color = Color::white;
    done();
  });
}

void LoadSprite(const std::string& path, Handle<Sprite2D> sprite, Action<> done) {
  LoadStandAlone(path, sprite, std::move(done));
}
void LoadSprite(const std::string& path, Handle<SpriteRenderer> sprite, Action<> done) {
  LoadStandAlone(path, sprite, std::move(done));
}

void LoadSprite(const std::string& atlasPath, const std::string& spriteName, Handle<Sprite> sprite, Action<> done) {
  ResourceManager::Instance()->LoadIcon(atlasPath, [sprite, spriteName, done](Handle<Atlas> atlas) {
    if (!sprite) return;  // gone meanwhile
    sprite->atlas = atlas;
    sprite->spriteName = spriteName;
    sprite->color = Color::white;
    done();
  });
}

}  // namespace CommonUtil
