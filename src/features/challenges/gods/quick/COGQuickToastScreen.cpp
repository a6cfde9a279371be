/*
 * Fills the season's announcement with its number, its dates and a picture for each boss level.
 * Init stores the data first, since OnLoadSuccess reads the season without a null check. Both the
 * go button and the mask close the screen, but only the button can go on to the opener's callback.
 */
#include "features/challenges/gods/quick/COGQuickToastScreen.h"

#include "content/ResourceManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "features/challenges/gods/COGMainScreen.h"
#include "features/challenges/gods/GodRules.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/records/ServerTimeRes.h"
#include "ui/Pictures.h"

using enum GodRules::Look;

void COGQuickToastScreen::Init(const Rows<Data::Instance>& levels, Shared<RecRankSeason> season,
                               Action<Handle<SceneObject>> go) {
  dataLst = levels;
  rankSeason = season;
  goCallback = std::move(go);
}

void COGQuickToastScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  auto date = [](int64 seconds) { return TimeHere(seconds, GetUIText("mmddhh")); };
  c.lbTitle->SetText(GetUIText("uiCOGQuickToastTitle", {std::to_string(rankSeason->DisplayRankIndex)}));
  c.lbTimeDesc->SetText(GetUIText("uiCOGQuickToastTime", {date(rankSeason->RankStart), date(rankSeason->RankEnd)}));
  Show(c.bossItemTemplate, false);
  for (auto& level : dataLst) {
    // Clones are made from the template hidden above, one for each level; without levels the grid
    // stays empty.
    auto item = AddChild(c.bossGrid->object, c.bossItemTemplate);
    CommonUtil::LoadSprite(COGMainScreen::QuickCOGAtlasPath + GodRules::LookOf(*level, Atlas) + ".prefab",
                           GodRules::LookOf(*level, Picture), item->bossPreview);
    CommonUtil::PictureSwitch(item->bossName, GodRules::LookOf(*level, Name));
    constexpr float kScale = 0.8f;
    // The name is first brought to its picture's own size and then shrunk, so that the factor
    // doesn't act on the size inherited from the template. A picture of 200 by 50 ends as 160 by
    // 40.
    item->bossName->MakePixelPerfect();
    item->bossName->SetSize(ToInt(static_cast<float>(item->bossName->Width()) * kScale),
                            ToInt(static_cast<float>(item->bossName->Height()) * kScale));
  }
  c.bossGrid->Reposition();
  BindClick(c.btnGo, On<&COGQuickToastScreen::OnClickGo>(this));
  BindClick(c.btnMask, On<&COGQuickToastScreen::OnClose>(this));
}

void COGQuickToastScreen::InitLanguage() { control->lbBtnEnter->SetText(GetUIText("uiPopDialogEnter")); }

void COGQuickToastScreen::OnClickGo(Handle<SceneObject> button) {
  OnClose();
  // The screen closes in any case; the callback is left out if it is empty or IsDoingTaskContFight
  // says yes.
  if (goCallback && !Store()->IsDoingTaskContFight(-1)) goCallback(button);
}

SCREEN(COGQuickToastScreen);
