/*
 * Builds a card for each level of a mode and turns a tap into a choice. The chosen id lives in the
 * net store, where the owner's callback and IsCurrentInstanceCanEnter both read it. Init must have
 * run before the check, which searches the levels kept by Build.
 */
#include "features/challenges/gods/ChallengeGodInstanceList.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "features/challenges/gods/ChallengeGodScreenControl.h"
#include "features/challenges/gods/GodRules.h"
#include "net/NetDataMgr.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

void ChallengeGodInstanceList::Init(Action<> onChosen) {
  Build(DataManager::Instance()->GetInstanceOfCOG(), std::move(onChosen));
}

// Init isn't virtual: it must be called on this type, or the levels of the other mode are listed.
void ChallengeGodOfflineInstanceList::Init(Action<> onChosen) {
  const auto levels = DataManager::Instance()->GetInstanceOfCOGOffline();
  // Chosen without a tap, so there is an id before the player touches a card. An empty list leaves
  // the stored id alone.
  if (!levels.empty()) Store()->COGCurrentInstanceId = levels[0]->id();
  Build(levels, std::move(onChosen));
}

void ChallengeGodInstanceList::Build(const Rows<Data::Instance>& levels, Action<> onChosen) {
  mControls = Get<ChallengeGodScreenControl>();
  onChosen_ = std::move(onChosen);
  dataList = levels;
  Show(mControls->goInstanceItemTemplate, false);
  for (auto& level : dataList) {
    auto item = AddChild(mControls->instanceGrid->object, mControls->goInstanceItemTemplate);
    item->Fill(*level, GodRules::HasPassedBefore(level));
    SetTxt(item->bossName, GetUIText(GodRules::LookOf(*level, GodRules::Look::Name)));
    SetTxt(item->bossLevel, "Lv." + std::to_string(level->gradelimit()));
    Show(item->recordRoot, false);
    BindPress(item->btnClick, {this, [this, item](auto, bool pressed) {
                                 // The press just sounds; the choice falls on release.
                                 if (pressed) return SoundManager::PlayUISound(UISoundID::BtnMatch);
                                 // Stored before the callback runs, because the callback looks up
                                 // the chosen level there.
                                 Store()->COGCurrentInstanceId = item->Instance();
                                 onChosen_();
                               }});
  }
  mControls->instanceGrid->Reposition();
}

bool ChallengeGodInstanceList::IsCurrentInstanceCanEnter() const {
  auto level = GodRules::FindLevel(dataList, Store()->COGCurrentInstanceId);
  // Refuse is reached only for a level that isn't open, so a level that can be entered brings up
  // no refusal.
  return GodRules::HasPassedBefore(level) || GodRules::Refuse(level);
}
