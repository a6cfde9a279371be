/*
 * Sends the floating texts of a fight to one HUDText for each kind and target. Init opens the
 * screen, and TakeTemplates then gives each kind the prefab its widgets are copied from; without
 * it WidgetFor returns null and the text is dropped. Numbers and texts go through DoCommonHud,
 * which picks sign and colour by the kind of damage, while immunity goes straight to AddIcon. The
 * atlases and the immune picture kept here are read by HUDText when it makes its widgets.
 */
#include "ui/bars/HudTextManager.h"

#include "app/AppGlobal.h"
#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "data/data_picture_switch.pb.h"
#include "lang/Console.h"
#include "player/auto/PlayerAIeditor.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/bars/HUDText.h"
#include "ui/bars/HudTextScreen.h"
#include "ui/bars/UIFollowTarget.h"

namespace {
struct Look {
  const char* sprite;
  Color normal, critical;
};
}  // namespace

// 0xe68c5a is split into 230, 140 and 90, which gives about 0.90, 0.55 and 0.35, fully opaque.
static constexpr Color Shade(int32 rgb) {
  auto part = [rgb](int32 shift) { return static_cast<float>((rgb >> shift) & 255) / 255; };
  return {part(16), part(8), part(0), 1};
}

// Signs and colours by the kind of damage. True damage has no colour of its own.
static constexpr Look kLooks[] = {
    {"", Color::white, Color::white},
    {"", Shade(0xbdbdbd), Shade(0xbdbdbd)},
    {"Icon_ICE", Shade(0xbbdce1), Shade(0xccf3f9)},
    {"Icon_FIRE", Shade(0xe68c5a), Shade(0xff9962)},
    {"Icon_POISON", Shade(0x9bd79d), Shade(0xa1e5a2)},
    {"Icon_ELECTRIC", Shade(0xdcd894), Shade(0xfef78b)},
};
// The type is the index: 3 gives the fire sign. Zero, negative numbers and those from 6 on get the
// first row, white without a sign.
static const Look& LookOf(int32 skillType) {
  return kLooks[skillType > 0 && skillType < static_cast<int32>(std::size(kLooks)) ? skillType : 0];
}

void HudTextManager::Init() {
  // The templates belong to the screen, so they are taken in its callback and not right after this
  // call.
  GameUIRoots::Open<HudTextScreen>({.post = Action<>(this, [this] { TakeTemplates(); })});
  ResourceManager::Instance()->LoadIcon("Prefab/UI/$UIElementResist/ElementResistView.prefab",
                                        Action<Handle<Atlas>>(this, [this](auto atlas) { buffals = atlas; }));
  FindImmunePicture();
}

void HudTextManager::TakeTemplates() {
  root = GameUIRoots::Get<HudTextScreen>();
  if (!root) return;
  auto& all = *root->control;
  hudText.prefab = all.TEXT1;
  hudPugong.prefab = all.PuGong;
  hudBaoji.prefab = all.BaoJi;
  hudOthers.prefab = all.Others;
  hudHp.prefab = all.Hp;
  hudMp.prefab = all.Mp;
  hudCoin.prefab = all.Coin;
  hudImmnue.prefab = all.Immune;
}

// Either a picture, or one for each language in an atlas of its own: "atlas,picture".
void HudTextManager::FindImmunePicture() {
  constexpr const char* kPicture = "pic_Txt_Immune";
  auto row = DataManager::Instance()->GetPictureSwitchByID(kPicture);
  if (!row) {
    immuneSpriteName = kPicture;
    return;
  }
  const std::string& text = CommonUtil::SwitchPictureString(row);
  if (row->switch_type() == 1) immuneSpriteName = text;
  if (row->switch_type() != 2) return;
  auto parts = Split(text, ',');
  if (parts.size() != 2) return Console::Error("The picture of immunity needs atlas and sprite: " + text);
  // Name and atlas are set together once the atlas has come, so the name doesn't point into one
  // that isn't there yet.
  ResourceManager::Instance()->LoadIcon(parts[0], Action<Handle<Atlas>>(this, [this, name = parts[1]](auto atlas) {
                                          immuneAtlas = atlas;
                                          immuneSpriteName = name;
                                        }));
}

void HudTextManager::CloseManager() {
  GameUIRoots::Close<HudTextScreen>();
  // The lists of widgets and prefabs go with the manager, so the next fight has to begin with Init
  // again.
  if (Exists()) Instance()->DestroySelf();
}

// The one that follows this target, else one whose target is gone, else a new one.
Handle<HUDText> HudTextManager::WidgetFor(Kind& kind, Handle<SceneObject> target) {
  // No text rises during a movie story; the callers take null as a sign to drop it.
  if (PlayerAIeditor::isInMovieStory) return nullptr;
  auto item = std::find_if(kind.items.begin(), kind.items.end(),
                           [&](const HUDITEM& i) { return i.target == target || !i.target; });
  if (item == kind.items.end()) {
    if (!kind.prefab || !root) return nullptr;
    kind.items.push_back({target, AddChild(root->control->object, kind.prefab)});
    // Adding may have moved the items in memory, so the old iterator can't be used any more.
    item = kind.items.end() - 1;
  }
  item->target = target;
  // Set on each call, not just for new widgets: one that is taken over still follows its former
  // target.
  auto follow = item->hudText->object->GetOrAdd<UIFollowTarget>();
  follow->target = target;
  follow->gameCamera = AppGlobal::MCamera();
  return item->hudText;
}

// Callers without a kind of damage get type 1, grey and without a sign. The empty sign also lets
// HUDText use its gradient, if it has one.
void HudTextManager::DoCommonHud(Kind& kind, Handle<SceneObject> target, const std::string& text, int32 skillType,
                                 bool isCrit) {
  auto widget = WidgetFor(kind, target);
  if (!widget) return;
  const Look& look = LookOf(skillType);
  widget->Add(text, isCrit ? look.critical : look.normal, look.sprite);
}

void HudTextManager::AddHud(Handle<SceneObject> target, const std::string& text) { DoCommonHud(hudText, target, text); }
void HudTextManager::AddPuGongHud(Handle<SceneObject> target, int32 value, int32 skillType) {
  DoCommonHud(hudPugong, target, std::to_string(value), skillType);
}
void HudTextManager::AddBaoJiHud(Handle<SceneObject> target, int32 value, int32 skillType) {
  // The last argument picks the second colour of the row: 0xff9962 for fire in place of 0xe68c5a.
  DoCommonHud(hudBaoji, target, std::to_string(value), skillType, true);
}
void HudTextManager::AddOthersHud(Handle<SceneObject> target, int32 value) {
  DoCommonHud(hudOthers, target, std::to_string(value));
}
void HudTextManager::AddHpHud(Handle<SceneObject> target, int32 value) {
  DoCommonHud(hudHp, target, std::to_string(value));
}
void HudTextManager::AddMpHud(Handle<SceneObject> target, int32 value) {
  DoCommonHud(hudMp, target, std::to_string(value));
}
void HudTextManager::AddCoinHud(Handle<SceneObject> target, int32 value) {
  DoCommonHud(hudCoin, target, std::to_string(value));
}
void HudTextManager::AddImmuneHud(Handle<SceneObject> target, int32 skillType) {
  // An icon has neither text nor colour, so only the sign of the look is used.
  if (auto widget = WidgetFor(hudImmnue, target)) widget->AddIcon(skillType, LookOf(skillType).sprite);
}
