/*
 * Keeps track of one search for comrades at a time and numbers the searches. Init has to come
 * before Begin, since it creates the overlay's component.
 */
#include "features/challenges/gods/GodMatching.h"

#include "app/GameAppStateManager.h"
#include "features/challenges/gods/ChallengeGodLoadingTips.h"
#include "ui/GameUIRoots.h"

void GodMatching::Init(Handle<SceneObject> overlay) {
  tips_ = overlay->Add<ChallengeGodLoadingTips>();
  overlay->SetActive(false);
}

void GodMatching::Begin(Action<> cancel) {
  isUnderWay_ = true;
  count_++;
  if (cancel) tips_->Show(std::move(cancel));
}

void GodMatching::End() {
  isUnderWay_ = false;
  if (tips_) tips_->Hide();
}

// The screen may be closed by then, and another search begun.
void GodMatching::EndLater(ScreenBase* screen) {
  GameAppStateManager::Instance()->Invoke({Handle<Object>(screen),
                                           [this, count = count_] {
                                             // Begin raises count_, so a late call can tell its
                                             // own search from a newer one: set up during search
                                             // 1, it finds count_ at 2 and leaves the flag alone.
                                             if (count == count_) isUnderWay_ = false;
                                           }},
                                          10);
}

void GodMatching::EnterBattle(ScreenBase* screen, GameAppState state) {
  End();
  GameAppStateManager::Instance()->ChangeGameStateDelay(state, 0.01f);
  GameUIRoots::CloseUIPostAction(On<&ScreenBase::OnClose>(screen));
}
