#pragma once
#include <string>

#include "engine/scene/Component.h"

class Label;
class Sprite;
class Sprite2D;
class Texture;

// For templates: parts that follow the language of the words. Without a widget of their own they take the one on their
// object.
class LanguageSwitch : public Component {
 public:
  void Awake() override;

 protected:
  virtual void Set() = 0;
};

class SetLabelLanguage final : public LanguageSwitch {
 public:
  std::string languageString;  // key
  Handle<Label> uILabel;
  void Awake() override;
  void SetKey(const std::string& key);
  void Fields(FieldList& f) override;

 private:
  void Set() override;
};

class SwitchLabelText final : public LanguageSwitch {
 public:
  std::string ChineseString, EngishString;
  Handle<Label> uiLabel;
  void Fields(FieldList& f) override;

 private:
  void Set() override;
};

template <class Picture>
class PictureLanguage : public LanguageSwitch {
 public:
  std::string spriteName;        // row of the picture table, or the picture
  bool needMakePerfect = false;  // takes 0.6 of the picture's own size
  Handle<Picture> uISprite;
  void Fields(FieldList& f) override {
    f("spriteName", spriteName, Optional)("needMakePerfect", needMakePerfect, Optional)("uISprite", uISprite, Optional);
  }

 private:
  void Set() override;
  void CheckPerFect();
};
class SwitchSpriteLanguage final : public PictureLanguage<Sprite> {};
class SwitchUI2DSpriteLanguage final : public PictureLanguage<Sprite2D> {};

// Shows what is for this kind of device.
class SetPlatformLabel final : public Component {
 public:
  Handle<SceneObject> commonLabel, pcLabel;
  void Awake() override;
  void Fields(FieldList& f) override { f("commonLabel", commonLabel)("pcLabel", pcLabel); }
};

// Gives a renderer another texture unless the words are Chinese.
class ChangeMaterialLanguage final : public Component {
 public:
  Handle<SceneObject> material;
  Handle<Texture> texture;
  std::string ProtextName;  // of the texture in the material
  void Awake() override;
  void Fields(FieldList& f) override;
};
