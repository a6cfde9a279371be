#include "app/loading/LoadingTexts.h"

#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_loading_tips.pb.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Random.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"

void LoadingTutorialPlayer::Update(float nowTime) {
  if (!IsNeedChangeTips(nowTime)) return;
  mStartTime_ = nowTime;
  ChangeTips();
}

void LoadingTutorialPlayer::ChangeTips() {
  const auto& rows = DataManager::Instance()->GetLoadingToturialList();
  if (rows.empty()) return;
  const float drawn = Random::Range(0.0f, 100.0f);
  size_t i = 0;
  for (float sum = rows[0]->display_per() * 100; drawn > sum && i + 1 < rows.size();)
    sum += rows[++i]->display_per() * 100;
  mCurPlayTips_ = GetUIText(rows[i]->content_text_id());
}

void FullScreenLoading::Show() {
  CancelInvoke();
  object->SetActive(true);
  textIndex_ = 0;
  lbLoadingText->SetText("Loading");
  InvokeRepeating(On<&FullScreenLoading::UpdateLoadingText>(this), 0.5f, 1);
}

void FullScreenLoading::Hide() {
  CancelInvoke();
  lbLoadingText->SetText("Loading");
  object->SetActive(false);
}

void FullScreenLoading::UpdateLoadingText() {
  textIndex_++;
  if (textIndex_ % 3 == 0)
    lbLoadingText->SetText("Loading");
  else if (textIndex_ % 4 != 0)
    lbLoadingText->SetText("Loading" + std::string(static_cast<size_t>(textIndex_ % 4), '.'));
}

static void SetFixedHeight() {
  const int32 area = Display::width * ResolutionSetter::FIXED_HEIGHT;
  Display::SetResolution(ToInt(std::nearbyint(static_cast<float>(area) / static_cast<float>(Display::height))),
                        ResolutionSetter::FIXED_HEIGHT, true);
}

void ResolutionSetter::Awake() {
  Scenes::KeepAcrossLoads(object);
  SetFixedHeight();
  blackCamera->SetEnabled(false);
}

static Routine UncoverLater(Handle<Component> camera) {
  AWAIT(RealSeconds(0.1f));
  camera->SetEnabled(false);
}
void ResolutionSetter::OnApplicationPause(bool toBackground) {
  if (toBackground) return blackCamera->SetEnabled(true);
  SetFixedHeight();
  StartRoutine(UncoverLater(blackCamera));
}
