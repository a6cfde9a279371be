#include "features/guide/Lesson.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "core/QevPlayerPrefs.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_fight_guide.pb.h"
#include "engine/scene/Time.h"
#include "features/guide/GuideFightingPanel.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "player/moves/RidingManager.h"
#include "ui/GameUIRoots.h"
#include "ui/dialogs/CommonDialog.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

bool isSaid = false;
double next = 0;  // s of real time; there is quiet between two

// Neither hidden by a film nor by a line of the story, and he hasn't fallen and watches the others.
bool IsSeen(Handle<FightUICommonPanel> panel) {
  auto box = GameUIRoots::Instance ? GameUIRoots::Instance->CommonDialog : nullptr;
  return box && !box->GoAppear->ActiveSelf() && panel && panel->mPanelRoot->ActiveSelf() &&
         !Heroes::IsFallen(AppGlobal::m_MainPlayer);
}

// What the story or his death has soon cut short comes again.
Routine Say(Handle<FightUICommonPanel> panel, Ptr<Data::FightGuide> row, std::string key) {
  const struct Said {
    Said() {
      isSaid = true;
      AtReset([] { next = 0; });
    }
    ~Said() {
      isSaid = false;
      auto box = GameUIRoots::Instance ? GameUIRoots::Instance->CommonDialog : nullptr;
      next = box ? Time::unscaledTime + 20 : 0;  // without one the whole game has ended
      if (box) box->CloseDialogHintPublic();
    }
  } said;
  GameUIRoots::Instance->CommonDialog->ShowDialogHintPublic(row, nullptr, nullptr);
  const auto time = static_cast<float>(row->close_timer());
  float seen = 0;
  for (; seen < time && IsSeen(panel); seen += Time::deltaTime) AWAIT(NextFrame());
  if (seen > time / 2) QevPlayerPrefs::Instance()->SetBool(key, true);
}

}  // namespace

void Teach(Lesson lesson) {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  // The star of the weak stands over everybody who is hurt, from the first foes on: that can't wait for its turn.
  const bool isTurn = lesson == Lesson::Weak || Time::unscaledTime >= next;
  if (isSaid || !isTurn || !panel || !panel->control) return;
  // The first level has lessons of its own, and a last one without a subject that ends them.
  if (auto guide = GameUIRoots::Get<GuideFightingPanel>()) {
    auto last = guide->CurGuideData();
    if (!last || last->guide_msg() != NameOf(MsgGuide::None)) return;
  }
  // During a film, while the story says a line, or once the fight is decided, it would be missed.
  if (BattleSceneManager::Instance()->Stage() > LevelStage::Running) return;
  if (RidingManager::Instance()->Mount()) return;  // he can't do up there what it asks for
  if (!FightUICommonControl::EnableUI || !IsSeen(panel)) return;
  const auto id = static_cast<int32>(lesson);
  auto row = DataManager::Instance()->GetFightGuideById(id);
  if (!row) return;
  const auto role = Store()->RoleBaseInfo ? Store()->RoleBaseInfo->id() : 0;
  const std::string key = "Taught" + std::to_string(role) + "_" + std::to_string(id);
  if (!QevPlayerPrefs::Instance()->GetBool(key, false)) panel->control->StartRoutine(Say(panel, row, key));
}
