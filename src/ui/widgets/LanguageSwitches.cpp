/*
 * Puts words, pictures and textures of the chosen language on widgets and scene objects.
 * LanguageSwitch::Awake calls Set once and registers it for Msg_LanguageWordsSwitch, so Set must
 * be able to run again and again. ChangeMaterialLanguage and SetPlatformLabel do their work in
 * Awake alone.
 */
#include "ui/widgets/LanguageSwitches.h"

#include "app/AppGlobal.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/KeyTexts.h"
#include "data/Language.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/settings/GameSystemSetting.h"
#include "player/input/CustomInputManager.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void LanguageSwitch::Awake() {
  Guard("words of a widget", [&] { Set(); });
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_LanguageWordsSwitch, On<&LanguageSwitch::Set>(this));
}
void SetLabelLanguage::Awake() {
  LanguageSwitch::Awake();
  // Words that differ for the pad are also set anew when the input changes. The key at Awake
  // decides this; a later SetKey doesn't alter it.
  if (HasTextForPad(languageString)) CustomInputManager::Instance()->OnChange.Add(On<&SetLabelLanguage::Set>(this));
}
void SetLabelLanguage::Set() {
  if (auto sign = Get<TextMesh>()) {  // in the scene
    sign->text = GetUIText(languageString);
    return;
  }
  // Looked up on first use and not in Awake, since SetKey can call Set as well.
  if (!uILabel) uILabel = Get<Label>();
  uILabel->SetText(GetUIText(languageString));
}
void SetLabelLanguage::SetKey(const std::string& key) {
  languageString = key;
  Set();
}
void SetLabelLanguage::Fields(FieldList& f) {
  f("languageString", languageString, Optional)("uILabel", uILabel, Optional);
}

void SwitchLabelText::Set() {
  // Every language but zh_CN gets EngishString.
  const std::string& words = AppGlobal::WordsLanguage == LanguageType::zh_CN ? ChineseString : EngishString;
  if (auto field = Get<InputField>()) {  // its hint
    field->defaultText = words;
    return field->UpdateLabel();
  }
  if (!uiLabel) uiLabel = Get<Label>();
  uiLabel->SetText(words);
}
void SwitchLabelText::Fields(FieldList& f) {
  f("ChineseString", ChineseString, Optional)("EngishString", EngishString, Optional)("uiLabel", uiLabel, Optional);
}

template <class Picture>
void PictureLanguage<Picture>::Set() {
  if (!uISprite) uISprite = object->template Get<Picture>();
  // The size is adjusted in the callback, as it depends on the picture that has been put in.
  CommonUtil::PictureSwitch(uISprite, spriteName, Action<>(this, [this] { CheckPerFect(); }));
}
template <class Picture>
void PictureLanguage<Picture>::CheckPerFect() {
  if (!needMakePerfect) return;
  // Goes back to the picture's own size first, so the 0.6 below doesn't pile up over several
  // switches: 100 becomes 60 each time.
  uISprite->MakePixelPerfect();
  auto smaller = [](int32 size) { return ToInt(static_cast<float>(size) * 0.6f); };
  uISprite->SetSize(smaller(uISprite->Width()), smaller(uISprite->Height()));
}
// The bodies of the template stand here, so each kind of picture used elsewhere must be listed or
// it won't link.
template class PictureLanguage<Sprite>;
template class PictureLanguage<Sprite2D>;

void SetPlatformLabel::Awake() {
  // Holds on every platform; nothing is asked about it here.
  Show(commonLabel, true);
  Show(pcLabel, false);
}

void ChangeMaterialLanguage::Awake() {
  // At 0 the material keeps the texture it has.
  if (AppGlobal::GameSetting()->GetSetting("setting.words_language") == 0) return;
  // The property block changes this renderer alone, not others that share the material.
  material->Get<Renderer>()->PropertyBlock().SetTexture(ProtextName, texture);
}
void ChangeMaterialLanguage::Fields(FieldList& f) {
  f("material", material)("texture", texture, Optional)("ProtextName", ProtextName, Optional);
}
