/*
 * Offers a portal's chapter while the hero stands in its trigger: entering shows the button on the
 * city's screen, and leaving or using it takes the button away.
 */
#include "features/city/PlayerDistanceCheck.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "engine/physics/Collider.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/city/MainCityScreen.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/moves/MoveControl.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void PlayerDistanceCheck::OnTriggerEnter(Handle<Collider> other) {
  if (other->object->name != "hero") return;
  NeedShowChapter = true;
  AppGlobal::m_MainPlayer->m_ActorCtrl->_moveCtrl->NavMeshStop(false);
  Offer(true);
}
void PlayerDistanceCheck::OnTriggerExit(Handle<Collider>) {
  NeedShowChapter = false;
  Offer(false);
}

void PlayerDistanceCheck::Offer(bool show) {
  // Without a city screen there is no button to switch, and the call does nothing.
  if (auto city = GameUIRoots::Get<MainCityScreen>())
    city->ShowStoryLevelBtn(show, MainCityScreen::Clicked(this, [this](Handle<SceneObject>) { Enter(); }));
}

void PlayerDistanceCheck::Enter() {
  Click();
  auto store = Store();
  if (!store->IsDoingTaskContFight(EnterChapter)) {  // it has told why
    // An InstTaskId of 0 means no task; then the first instance of the chapter is opened.
    const bool hasTask = store->InstTaskId != 0;
    StoryLevelScreen2::ShowChapter(
        hasTask ? store->InstTaskId : DataManager::Instance()->GetFirstInstanceInChapter(EnterChapter), hasTask,
        Proto::CS::IT_General);
  }
  // Only the button goes. NeedShowChapter stays true until the trigger is left or the portal
  // destroyed.
  Offer(false);
}
