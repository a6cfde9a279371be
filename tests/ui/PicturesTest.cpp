/*
 * Checks how CommonUtil::PictureSwitch turns an id into a picture, by way of the picture_switch
 * table, the language and the kind of widget it is given. The fixture lays down the rows and has
 * ResourceManager make up the assets that are missing. Switch then builds a widget, asks for the
 * id and lets frames pass for the load; its callback adds to shown, and complaints end up in log.
 */
#include "ui/Pictures.h"

#include "app/AppGlobal.h"
#include "content/ResourceManager.h"
#include "data/Tables.h"
#include "data/data_picture_switch.pb.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/World.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"

namespace {

// Whatever is asked for can be loaded: a sprite called like its path, or an atlas.
struct Pictures : TablesTest {
  Console::Recording log;
  int32 shown = 0;

  Pictures() {
    // Type 1 names a sprite, type 2 an atlas and a sprite split by a comma, type 3 a whole
    // picture. Only the first row has an English entry.
    Put<Data::PictureSwitch>("picture_switch", {"id: 'word' switch_type: 1 chinese: 'word_cn' english: 'word_en'",
                                                "id: 'icon' switch_type: 2 chinese: 'ui/$icons/Icons,icon_cn'",
                                                "id: 'cut' switch_type: 2 chinese: 'ui/$icons/Icons'",
                                                "id: 'banner' switch_type: 3 chinese: 'ui/$banners/banner_cn'"});
    AppGlobal::WordsLanguage = LanguageType::zh_CN;
    ResourceManager::makeMissing = [](const std::string& path) -> Handle<Object> {
      if (path.ends_with("Icons")) return SceneObject::Create("Icons")->Add<Atlas>()->object;
      auto* asset = new SpriteAsset;
      asset->name = path;
      return asset;
    };
    ResourceManager::Instance()->Init();  // there are no bundles
    World::AdvanceFor(0.2f);
  }
  // The hook is static and would go on making up assets in later tests.
  ~Pictures() override { ResourceManager::makeMissing = nullptr; }

  template <class T>
  Handle<T> Switch(const std::string& id) {
    auto widget = SceneObject::Create("widget")->Add<T>();
    // Red, so that the checks can tell that a finished load has set the color to white.
    widget->color = Color::red;
    CommonUtil::PictureSwitch(widget, id, [this] { shown++; });
    World::AdvanceFor(0.2f);
    return widget;
  }
};

TEST_F(Pictures, AtlasSpritesFollowTheLanguage) {
  EXPECT_EQ(Switch<Sprite>("unknown")->spriteName, "unknown");
  EXPECT_EQ(shown, 0);
  EXPECT_EQ(Switch<Sprite>("word")->spriteName, "word_cn");
  AppGlobal::WordsLanguage = LanguageType::en;
  EXPECT_EQ(Switch<Sprite>("word")->spriteName, "word_en");
  AppGlobal::WordsLanguage = LanguageType::zh_CN;
  auto icon = Switch<Sprite>("icon");
  EXPECT_EQ(icon->spriteName, "icon_cn");
  EXPECT_EQ(icon->atlas->object->name, "Icons");
  EXPECT_EQ(icon->color, Color::white);
  // Twice word and once icon; the unknown id became the sprite name as it stands, without a
  // callback.
  EXPECT_EQ(shown, 3);

  EXPECT_EQ(Switch<Sprite>("cut")->spriteName, "");
  EXPECT_EQ(Switch<Sprite>("banner")->spriteName, "");
  EXPECT_TRUE(log.Has("incomplete text: cut") && log.Has("unknown type: banner"));
  EXPECT_EQ(shown, 3);
}

TEST_F(Pictures, WholePicturesAreLoaded) {
  EXPECT_EQ(Switch<Sprite2D>("banner")->sprite->name, "ui/$banners/banner_cn");
  auto other = Switch<SpriteRenderer>("ui/$banners/other");  // without a row the id is the path
  EXPECT_EQ(other->sprite->name, "ui/$banners/other");
  EXPECT_EQ(other->color, Color::white);
  EXPECT_EQ(shown, 2);
  EXPECT_FALSE(Switch<Sprite2D>("word")->sprite);
  EXPECT_TRUE(log.Has("unknown type: word"));

  auto gone = SceneObject::Create("gone")->Add<Sprite2D>();
  CommonUtil::LoadSprite("ui/$banners/late", gone, [this] { shown++; });
  // The widget goes before its load is through, so the callback must not run and shown stays 2.
  DestroyNow(gone->object);
  World::AdvanceFor(0.2f);
  EXPECT_EQ(shown, 2);
}

}  // namespace
