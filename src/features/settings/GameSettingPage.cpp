/*
 * Builds the page of graphics, language and social settings, and applies each choice as soon as it
 * is made. A table ties every graphics row to a getter, which turns the stored value into a
 * button's place, and a setter, which does the reverse. A click goes from the row through its
 * OnValueChange to GameSystemSetting, and a row that belongs to the page then marks the settings
 * as custom. Choosing one of the overall levels applies them all and then refreshes the rows from
 * what is stored. Rows get their callbacks only after they are built, so building them changes no
 * setting.
 */
#include "features/settings/GameSettingPage.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_setting.pb.h"
#include "engine/files/Preferences.h"
#include "engine/platform/WindowWishes.h"
#include "engine/scene/Device.h"
#include "engine/ui/Widgets.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/post/DepthAndColorRT.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/widgets/LanguageSwitches.h"

namespace {

using Settings = GameSystemSetting;
// Not 0 once the player has changed a single graphics row; RefreshGraphSetting then shows the
// custom mark instead of a level.
constexpr const char* kCustom = "setting.customerSelfDefine";

// The order of the labels is the order of the values, and their number decides in AddRow which
// prefab is copied.
const std::vector<std::string> commonLevel2 = {"uiGraphicsFrameStand", "uiGraphicsFrameHigh"};
const std::vector<std::string> commonLevel3 = {"uiGraphicsFrameStand", "uiGraphicsFrameHigh", "uiGraphicsFrameTop"};
const std::vector<std::string> commonLevel4 = {"uiGraphicsResolutionlow", "uiGraphicsFrameStand", "uiGraphicsFrameHigh",
                                               "uiGraphicsFrameTop"};
const std::vector<std::string> commonTriggerLevel = {"UISetting_Off", "UISetting_Open"};
const std::vector<std::string> languageTypeLevel = {"uiGraphicsLanguageSetting_ChineseLabel",
                                                    "uiGraphicsLanguageSetting_EnglishLabel"};

// The key is a template argument so that each use is a plain function that fits Row::get. A
// negative value counts as the first button.
template <const char* const& key>
int32 Stored(const Settings& settings) {
  return std::max(0, settings.GetSetting(key));
}

// Buttons count from 0 and the levels of height from 1, hence the added 1. The render targets are
// reset after the new height is applied, and only if the main camera has them.
void SetResolution(Settings& settings, int32 level) {
  settings.applyScreenResolutionSettingByHeight(Settings::GetScreenResolutionSettingHreightByLevel(level + 1));
  if (auto camera = AppGlobal::MainCamera(); camera && camera->Get<DepthAndColorRT>()) DepthAndColorRT::ResetRT();
}
// Turns a height back into a button's place. A height between two steps counts as the lower one:
// 700 gives 1, and the default of 560 gives 0.
int32 GetAppResolutionLevel(const Settings& settings) {
  const int32 height = settings.GetSetting(Settings::Resolution);
  return height >= 800 ? 3 : height >= 720 ? 2 : height >= 640 ? 1 : 0;
}

constexpr int32 kSmooth = 3;  // the only level with more frames than usual
// Place 0 is stored as 1 and place 1 as 3. On the way back any value other than 3 shows as place
// 0.
void SetFrameRate(Settings& settings, int32 level) { settings.applyTargetFrameRate(level ? kSmooth : 1); }
int32 GetAppFrameRate(const Settings& settings) { return settings.GetSetting(Settings::FrameRate) == kSmooth; }

// Both functions deal in button places, not stored values. The labels are held by reference, so
// they must be lists that live as long as the table, as those above do.
struct Row {
  const char* title;
  const std::vector<std::string>& labels;
  int32 (*get)(const Settings&);
  void (*set)(Settings&, int32);
};
// Wraps a method that takes the button's place unchanged, so that it fits Row::set.
template <auto apply>
void Set(Settings& settings, int32 level) {
  (settings.*apply)(level);
}
// Those that the painter follows (show/Show.cpp). Textures, fog, water and reflections have one quality here.
const Row kRows[] = {
    {"uiGraphicsFrameSetting", commonLevel2, GetAppFrameRate, SetFrameRate},
    {"uiGraphicsResolutiontitle", commonLevel4, GetAppResolutionLevel, SetResolution},
    {"UISetting_RendererQuality", commonLevel3, Stored<Settings::RenderQuality>,
     Set<&Settings::applyqualityRenderSetting>},
    {"UISetting_AntiAliasing", commonTriggerLevel,
     [](const Settings& settings) { return std::clamp(settings.GetSetting(Settings::AntiAliasing), 0, 1); },
     Set<&Settings::applyAntiAliasingSetting>},
    {"UISetting_BloomSetting", commonLevel3, Stored<Settings::BloomQuality>, Set<&Settings::applyqualityBloomSetting>},
    {"UISetting_EffectQualitySetting", commonLevel3,
     [](const Settings& settings) { return std::clamp(settings.GetSetting(Settings::EffectQuality), 0, 2); },
     Set<&Settings::applyQualityEffectSetting>},
};

// The four levels are stored as 6 to 9, so 8 gives place 2. Anything else, such as the default of
// 5, gives -1: no level is chosen.
int32 GetAppGraphSetting() {
  const int32 level = AppGlobal::GameSetting()->GetSetting(Settings::GraphicQuality) - 6;
  return level >= 0 && level <= 3 ? level : -1;
}
int32 GetAppLanguageSetting() {
  const auto words = static_cast<LanguageType>(AppGlobal::GameSetting()->GetSetting(Settings::WordsLanguage));
  return words == LanguageType::zh_CN ? 0 : words == LanguageType::en ? 1 : -1;
}

}  // namespace

// The order matters: applying reads the stored language, and the message goes out last, so that
// listeners find the new language data already loaded.
void SwitchWordsLanguage(LanguageType words) {
  auto settings = AppGlobal::GameSetting();
  settings->SetSetting(Settings::WordsLanguage, static_cast<int32>(words));
  settings->ApplyWordsLanguageSeeting();
  DataManager::Instance()->ReloadLanguageData();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_LanguageWordsSwitch, 0);
}

// ---- A row of buttons

void SystemSettingV2GraphicChoiceItem::Fields(FieldList& f) {
  f("lbItemName", lbItemName)("lbLevel", lbLevel)("btns", btns)("btnSelectSprites", btnSelectSprites);
}

void SystemSettingV2GraphicChoiceItem::Awake() {
  for (size_t i = 0; i < btns.size(); i++) BindClick(btns[i], {this, [this, i] { ClickBtn(static_cast<int32>(i)); }});
}

void SystemSettingV2GraphicChoiceItem::Init(const std::string& itemName, const std::vector<std::string>& levelSet,
                                            int32 defaultSelect) {
  lbItemName->SetKey(itemName);
  // Stops at the shorter list, so a prefab with more or fewer labels than names is no harm.
  for (size_t i = 0; i < std::min(levelSet.size(), lbLevel.size()); i++) lbLevel[i]->SetKey(levelSet[i]);
  SetSelect(defaultSelect);
}

void SystemSettingV2GraphicChoiceItem::ShowSelect(int32 level) {
  constexpr Color grayColor{0.75f, 0.79f, 0.82f, 1};
  ShowOnly(btnSelectSprites, level);
  for (size_t i = 0; i < lbLevel.size(); i++)
    lbLevel[i]->Get<Label>()->color = static_cast<int32>(i) == level ? Color::black : grayColor;
}

// A place without a button changes nothing and calls nobody. Otherwise OnValueChange runs even if
// the place is the same as before, which RefreshGraphSetting uses to apply stored values.
// curSelect is set first because the callbacks read it through GetCurSelect.
void SystemSettingV2GraphicChoiceItem::SetSelect(int32 level) {
  if (level < 0 || level >= static_cast<int32>(btns.size())) return;
  curSelect = level;
  ShowSelect(level);
  OnValueChange();
}

// Only a real click comes this way, so SetSelect can be called from code without marking the
// settings as custom. Rows whose ssvgs is null never mark them.
void SystemSettingV2GraphicChoiceItem::ClickBtn(int32 level) {
  if (level == curSelect) return;
  Click();
  SetSelect(level);
  if (ssvgs) ssvgs->MarkCustom();
}

// ---- A value between arrows

void SystemSettingV2GraphicItem::Fields(FieldList& f) {
  f("lbItemName", lbItemName)("lbLevel", lbLevel)("leftBtn", leftBtn)("rightBtn", rightBtn)("BG", BG);
}

void SystemSettingV2GraphicItem::Awake() {
  BindClick(leftBtn, {this, [this] { Step(-1); }});
  BindClick(rightBtn, {this, [this] { Step(1); }});
}

void SystemSettingV2GraphicItem::Init(const std::string& itemName, const std::vector<std::string>& levels,
                                      int32 defaultSelect) {
  lbItemName->SetKey(itemName);
  // The levels must be in place first, since SetSelect checks its argument against them.
  levelSet = levels;
  SetSelect(defaultSelect);
}

void SystemSettingV2GraphicItem::SetSelect(int32 level) {
  if (level >= 0 && level < static_cast<int32>(levelSet.size())) {
    lbLevel->SetKey(levelSet[static_cast<size_t>(level)]);
    curSelect = level;
    OnValueChange();
  }
  SetArrowColor();
}

// There is no wrapping round: at place 0 a step of -1 gives -1, which is refused.
void SystemSettingV2GraphicItem::Step(int32 by) {
  const int32 level = curSelect + by;
  if (level >= 0 && level < static_cast<int32>(levelSet.size())) {
    Click();
    SetSelect(level);
    Preferences::SetInt(kCustom, 1);
  }
  ssvgs->UseCustomerTick(true);
}

// An arrow that leads no further gets the other sprite. With three levels that is the left one at
// place 0 and the right one at place 2.
void SystemSettingV2GraphicItem::SetArrowColor() {
  const int32 last = static_cast<int32>(levelSet.size()) - 1;
  leftBtn->spriteName = curSelect == 0 && last > 0 ? "arrow_G" : "arrow_L";
  rightBtn->spriteName = curSelect == last ? "arrow_G" : "arrow_L";
}

void SystemSettingV2GraphicItem::OnSelectValueChange() {
  // The old value picks the picture while the new one is stored. As selected begins as true, the
  // first call shows pic_bg1, the second pic_bg2, and so on in turn.
  BG->spriteName = std::exchange(selected, !selected) ? "pic_bg1" : "pic_bg2";
}

// ---- The page

void SystemSettingV2GameSetting::Fields(FieldList& f) {
  f("itemGrid", itemGrid)("twoChoicePF", twoChoicePF)("threeChoicePF", threeChoicePF)("fourChoicePF", fourChoicePF);
  f("GeneratlSetting", GeneratlSetting)("customerTick", customerTick)("soundSettingForPhone", soundSettingForPhone);
  f("splitLine", splitLine)("recommandSelectList", recommandSelectList)("recommandTip", recommandTip);
  f("recommandSelectBox", recommandSelectBox)("spRecommandTip", spRecommandTip);
  f("customerTickSelected", customerTickSelected)("customerTickNotSelected", customerTickNotSelected);
}

void SystemSettingV2GameSetting::Awake() {
  GeneratlSetting->localScale = {0.85f, 0.85f, 0.85f};
  object->localPosition = {-40, 0, 0};
  customerTick->localPosition = {-360, 0, 0};
  splitLine->SetWidth(660);

  auto row = DataManager::Instance()->GetGraphDefaultSettingsWithLevel(GameSystemSetting::GetGraphRecommandLevel());
  // Without a row of data for this device the lowest level is advised. The value counts from 1,
  // while the places of the buttons count from 0.
  recommandLevel = row ? row->level() : 1;
  SetGraphRecommandTip(recommandLevel - 1);
  recommandLastSelect = GetAppGraphSetting();
  for (auto& button : recommandSelectList) BindClick(button, On<&SystemSettingV2GameSetting::onClickRecommand>(this));

  for (auto& row : kRows) {
    auto item = AddRow(row.title, row.labels);
    rows.push_back(item);
    // Set after AddRow has run Init, and before RefreshGraphSetting below, which relies on it. The
    // setter is copied out of the table, and the row is asked for its place only when the callback
    // runs.
    item->OnValueChange =
        Action<>(this, [item, set = row.set] { set(*AppGlobal::GameSetting(), item->GetCurSelect()); });
  }
  languageTypeScript = AddRow("uiGraphicsLanguageSetting", languageTypeLevel);
  // Language is no part of the graphics levels, so a change here must not mark them as custom. The
  // present choice is shown before the callback is set, so opening the page switches nothing.
  languageTypeScript->ssvgs = nullptr;
  languageTypeScript->SetSelect(GetAppLanguageSetting());
  languageTypeScript->OnValueChange = On<&SystemSettingV2GameSetting::SetLanguage>(this);
  wasFullScreen_ = Display::fullScreen;
  fullScreen_ = AddSwitch("uiSettingFullScreen", wasFullScreen_, [](bool on) {
    WindowWishes::Get().shape = on ? WindowWishes::Shape::FullScreen : WindowWishes::Shape::Windowed;
  });
  // These rows need the record of a role, so they are left out before one has been entered.
  if (Store()->roleId) AddOthers();
  itemGrid->Reposition();
  // Comes after all graphics rows have their callbacks: it selects the stored values and thereby
  // applies them once more.
  RefreshGraphSetting();

  CommonUtil::PictureSwitch(spRecommandTip, "pic_TuiJian");
  Show(soundSettingForPhone, true);
  soundSettingForPhone->SetAsLastSibling();
}

Handle<SystemSettingV2GraphicChoiceItem> SystemSettingV2GameSetting::AddRow(const std::string& title,
                                                                            const std::vector<std::string>& labels) {
  // Two labels take the first prefab, three the second, and any other number the one with four
  // buttons.
  auto copyFrom = labels.size() == 2 ? twoChoicePF : labels.size() == 3 ? threeChoicePF : fourChoicePF;
  auto row = AddChild(itemGrid->object, copyFrom);
  row->ssvgs = this;
  // With -1 no button is selected yet; the caller does that once it knows the value.
  row->Init(title, labels, -1);
  return row;
}

Handle<SystemSettingV2GraphicChoiceItem> SystemSettingV2GameSetting::AddSwitch(const std::string& title, bool isOn,
                                                                               Action<bool> set) {
  auto row = AddRow(title, commonTriggerLevel);
  row->ssvgs = nullptr;
  // "Off" is the first label, so false selects place 0 and true place 1. This comes before the
  // callback is set, so showing the present state doesn't send or store it.
  row->SetSelect(isOn);
  row->OnValueChange = Action<>(this, [row, set] { set(row->GetCurSelect() == 1); });
  return row;
}

// Its key changes it, too.
void SystemSettingV2GameSetting::Update() {
  // The old state is swapped for the present one and compared with it, so the row is touched only
  // when the state has changed since the last call.
  if (std::exchange(wasFullScreen_, Display::fullScreen) != Display::fullScreen)
    fullScreen_->SetSelect(Display::fullScreen);
}

// What the player sees of them, and what they may ask him for.
void SystemSettingV2GameSetting::AddOthers() {
  // The stored settings say "hide" while the switches say "show", hence the negation when reading
  // and writing.
  AddSwitch("uiSettingOthers", AppGlobal::ActiveGameWrold->IsShowPlayerBody, [](bool on) {
    AppGlobal::GameSetting()->SetSettingBool(Settings::HidePlayer, !on);
    AppGlobal::ActiveGameWrold->DisplayAnotherPlayerBody(on);
  });
  AddSwitch("uiSettingOthersNames", !AppGlobal::GameSetting()->GetSettingBool(Settings::HidePlayerInfo), [](bool on) {
    AppGlobal::GameSetting()->SetSettingBool(Settings::HidePlayerInfo, !on);
    AppGlobal::ActiveGameWrold->DisplayAnotherPlayerTopInfo(on);
  });
  // Each refusal is one bit, and a wish numbered n has bit n - 1. The switch shows the opposite: a
  // set bit means off, and turning it on sends false for the refusal.
  const uint32 refused = Store()->RoleBaseInfo->system_setup();
  for (auto [title, wish] : {std::pair("uiSettingTeamInvites", Proto::Com::SST_RefuseInvitedInTeam),
                             {"uiSettingFriendRequests", Proto::Com::SST_RefuseAppliedForFriend}})
    AddSwitch(title, !(refused >> (wish - 1) & 1),
              [wish = wish](bool on) { CClientSendMessage::SendRoleDoSystemSetupReq(wish, !on); });
}

// A value that no button stands for stays as it is.
void SystemSettingV2GameSetting::RefreshGraphSetting() {
  // Here only the marks are shown: with onlyUI true SetGraphLevel doesn't call back into this
  // method, which would otherwise go on without end.
  if (Preferences::GetInt(kCustom))
    UseCustomerTick(true);
  else
    SetGraphLevel(GetAppGraphSetting(), true);
  auto settings = AppGlobal::GameSetting();
  settings->applyAmbientOcclusion(false);
  // rows and kRows share their order, since Awake fills one from the other. Selecting also runs
  // the row's setter: a stored frame rate of 3 selects place 1, which applies 3 again.
  for (size_t i = 0; i < rows.size(); i++) rows[i]->SetSelect(kRows[i].get(*settings));
}

void SystemSettingV2GameSetting::onClickRecommand(Handle<SceneObject> go) {
  Click();
  auto found = std::ranges::find(recommandSelectList, go);
  if (found != recommandSelectList.end()) SetGraphLevel(static_cast<int32>(found - recommandSelectList.begin()), false);
}

void SystemSettingV2GameSetting::SetGraphLevel(int32 level, bool onlyUI) {
  // The level chosen last counts as new again if single rows have been changed since, so a click
  // on it brings its values back.
  const bool isNew = !onlyUI && (level != recommandLastSelect || Preferences::GetInt(kCustom));
  if (isNew) {
    AppGlobal::GameSetting()->applyQualitySettingByRecommandLevel(level + 1);
    // level counts from 0 and recommandLevel from 1, so this is true only above the advice. With 2
    // advised, place 1 is quiet and place 2 warns.
    if (level >= recommandLevel) ShowWarningText();
    RefreshGraphSetting();
  }
  // Comes after the refresh, which may have turned the custom mark on, so that the chosen level
  // has the last word.
  UseCustomerTick(false);
  SetGraphSelectedBox(level);
}

void SystemSettingV2GameSetting::SetGraphSelectedBox(int32 level) {
  // For -1 the box and the remembered level stay as they were.
  if (level < 0 || level >= static_cast<int32>(recommandSelectList.size())) return;
  Show(recommandSelectBox, true);
  recommandSelectBox->SetParent(recommandSelectList[static_cast<size_t>(level)], false);
  recommandSelectBox->localPosition = {};
  recommandLastSelect = level;
}

void SystemSettingV2GameSetting::SetGraphRecommandTip(int32 level) {
  if (level < 0 || recommandSelectList.empty()) return;
  // A level beyond the buttons puts the tip on the last one.
  const size_t place = std::min(static_cast<size_t>(level), recommandSelectList.size() - 1);
  recommandTip->SetParent(recommandSelectList[place], false);
  recommandTip->ResetLocalPose();
}

void SystemSettingV2GameSetting::ShowWarningText() {
  // The exchange gives false only the first time, so the page warns once however often a high
  // level is chosen.
  if (!std::exchange(showWarningOnce, true)) GameUIRoots::ShowDefDialog(GetUIText("uiSettingNotRecommend"));
}

void SystemSettingV2GameSetting::UseCustomerTick(bool use) {
  Show(customerTickSelected, use);
  Show(customerTickNotSelected, !use);
  // Only hides the box; SetGraphSelectedBox brings it back, as it needs to know the level.
  if (use) Show(recommandSelectBox, false);
}

void SystemSettingV2GameSetting::MarkCustom() {
  Preferences::SetInt(kCustom, 1);
  UseCustomerTick(true);
}

void SystemSettingV2GameSetting::SetLanguage() {
  const int32 chosen = languageTypeScript->GetCurSelect();
  // Choosing the language already stored would reload all the words and tell every screen for
  // nothing.
  if (chosen == GetAppLanguageSetting()) return;
  UISuspendTextMgr::PushCommonTipText(chosen == 1 ? "English Mode" : "中文模式", false);
  SwitchWordsLanguage(chosen == 1 ? LanguageType::en : LanguageType::zh_CN);
  // Set again after the switch, so that the picture is looked up under the new language.
  CommonUtil::PictureSwitch(spRecommandTip, "pic_TuiJian");
}
