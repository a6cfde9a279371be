/*
 * Fills the pop-up that announces duel rewards from a single PVP_PopRewardWindow message.
 * AddListener arms it and OnRewards disarms it, then puts the title, the end time, the background
 * and up to three reward pictures on the widgets.
 */
#include "features/versus/PVPRewardPushPop.h"

#include "content/LoadImageController.h"
#include "core/ExUIEvent.h"
#include "cs/cs_pvp_system.pb.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "lang/Text.h"
#include "ui/Pictures.h"

using UIBus = MessageDispatcher<UIMsg>;

void PVPRewardPushPop::Fields(FieldList& f) {
  MainCityPushPop::Fields(f);
  f("backBG", backBG)("backTitle", backTitle)("endTime", endTime)("rewardPic", rewardPic, 3);
}

void PVPRewardPushPop::AddListener() {
  UIBus::AddListener(UIMsg::PVP_PopRewardWindow, On<&PVPRewardPushPop::OnRewards>(this));
}
void PVPRewardPushPop::RemoveListener() {
  UIBus::RemoveListener(UIMsg::PVP_PopRewardWindow, On<&PVPRewardPushPop::OnRewards>(this));
}

void PVPRewardPushPop::OnRewards(const Message<UIMsg>& message) {
  // One message is enough: even one without a reward payload ends the listening, and then the
  // widgets stay untouched.
  RemoveListener();
  popupPvpWindows = message.data.Or(Shared<Proto::CS::GetPvpPopWindowsRewardRes>());
  if (!popupPvpWindows) return;
  auto& shown = *popupPvpWindows;
  SetTxt(backTitle, shown.title());
  SetTxt(endTime, shown.end_time());
  // Kept in a member because the callback reads the texture from picture_ once the load is done.
  picture_ = MakeShared<LoadImageController>();
  picture_->LoadImage(shown.bg_pic(), "", shown.bg_pic(),
                      Action<>(this, [this] { backBG->mainTexture = picture_->Texture; }));
  // Bounded by both lists: two pictures for three widgets leave the third as it is. An entry must
  // split into exactly two parts, so "a,b" loads sprite b from a.prefab.
  for (size_t i = 0; i < rewardPic.size() && i < static_cast<size_t>(shown.tag_pic_size()); i++)
    if (const auto parts = Split(shown.tag_pic(static_cast<int>(i)), ','); parts.size() == 2)
      CommonUtil::LoadSprite(parts[0] + ".prefab", parts[1], rewardPic[i]);
}
