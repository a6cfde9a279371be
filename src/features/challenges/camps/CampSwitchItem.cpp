/*
 * Shows one camp as a choice and reports clicks on it by the camp's number. Init has to come
 * first, since it stores the number and the callback that the other methods use. An entry doesn't
 * change its own look when clicked: it calls back, and its owner then tells the entries which camp
 * is selected through OnSelectedOneCamp.
 */
#include "features/challenges/camps/CampSwitchItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_camp_addtion.pb.h"
#include "data/data_camp_info.pb.h"
#include "engine/ui/Widgets.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void CampSwitchItem::Fields(FieldList& f) {
  f("lbName", lbName)("spCamp", spCamp)("goSelect", goSelect)("btnSelect", btnSelect)("spCurCamp", spCurCamp);
  f("lbBonus", lbBonus, Optional);
}

// What its members get more of.
static std::string BonusOf(int32 camp) {
  std::string text;
  auto row = DataManager::Instance()->GetCampAddtionBycampid(camp);
  if (!row) return text;
  // 100 percent means no change and gets no line. With 110 and 100 the text is a single "+10%"
  // line; the line break is put in only before a second one.
  for (auto [key, percent] : {std::pair("SacrificeCoinAddition", row->sacrifice_addtion()),
                              std::pair("SaviorCoinAddition", row->redeem_addtion())})
    if (percent != 100) text += (text.empty() ? "" : "\n") + GetUIText(key) + CampAdditionText(percent);
  return text;
}

void CampSwitchItem::Init(int32 camp, Action<int32> selected) {
  curCamp = camp;
  onSelected = std::move(selected);
  if (auto row = DataManager::Instance()->GetCampInfoByCamp(camp)) {
    spCamp->spriteName = row->camp_icon();
    lbName->SetText(GetUIText("uiCampName", {GetUIText(row->camp_name())}));
  }
  SetTxt(lbBonus, BonusOf(camp));
  BindClick(btnSelect, On<&CampSwitchItem::OnClick>(this));
  CommonUtil::PictureSwitch(spCurCamp, "pic_CurCamp");
}

void CampSwitchItem::OnClick() {
  SoundManager::PlayUISound(UISoundID::BtnCampSelect);
  onSelected(curCamp);
}

void CampSwitchItem::OnSelectedOneCamp(int32 camp, Handle<SceneObject> selectEff) {
  const bool isChosen = camp == curCamp;
  Show(goSelect, isChosen);
  spCamp->color = lbName->color = isChosen ? Color::white : Color{0.5f, 0.5f, 0.5f, 1};
  // The entries share one highlight, so only the chosen one takes it over, and the order in which
  // they are told doesn't matter.
  if (isChosen && selectEff) selectEff->SetParent(goSelect, false);
}

// A role without a camp has 0, which matches no entry, so the mark stays hidden on each of them.
void CampSwitchItem::UpdateItemByMyCamp(int32 myCamp) { Show(spCurCamp, myCamp == curCamp); }

// Only the plus has to be added, as a negative number brings its own sign. 100 gives "0%".
std::string CampAdditionText(int32 percent) { return (percent > 100 ? "+" : "") + std::to_string(percent - 100) + "%"; }
