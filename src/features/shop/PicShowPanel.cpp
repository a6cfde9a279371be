/*
 * Turns through the shop's recommended pictures, by itself every five seconds or when the player
 * drags, taps or presses an arrow. A move only asks centerOn to centre a picture; OnCenter then
 * takes over its index, starts the five seconds again and lights the matching thumbnail and point.
 * The three rows are filled from one list, so the same index means the same picture in each.
 */
#include "features/shop/PicShowPanel.h"

#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/LoadImageController.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_shop.pb.h"
#include "data/Language.h"
#include "engine/render/Texture.h"
#include "engine/scene/Time.h"

using namespace Proto::CS;

void PicShowItem::OnDragEnd() {
  if (!psp) return;
  // The picture follows the finger: a pull to the left brings in the right neighbour. A drag whose
  // last movement was not sideways leads nowhere.
  if (moveDir < 0) psp->GoRight();
  if (moveDir > 0) psp->GoLeft();
}

void PicShowPanel::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("smallImageGrid", smallImageGrid)("bigImageGrid", bigImageGrid)("pointGrid", pointGrid);
  f("smallImage", smallImage)("bigImage", bigImage)("point", point)("leftBtn", leftBtn)("rightBtn", rightBtn);
  f("centerOn", centerOn);
}

void PicShowPanel::Init(Shared<ResShopInfo> info) {
  info_ = info;
  auto& list = *info->mutable_recommendshop();
  count_ = list.size();
  curIndex = 0;
  remainInterval = playInterval;
  // Loads for the former list must go before the cells are filled again, or a late one could put
  // its picture into a cell that now shows another.
  DropLoads();
  int32 place = 0;
  auto move = [this](int32 index) {
    return Action<Handle<SceneObject>>(this, [this, index] {
      IsMoving() ? Mark(curIndex) : MoveTo(index);  // the tap alone has lit its own
    });
  };
  thumbnails_.Fill(smallImageGrid, smallImage, list, [&](Handle<PicThumbnail> cell, auto& picture) {
    SetTxt(cell->lbName, GetUIText(picture.tabname()));
    // The index is fixed while the cell is bound, so each tap keeps its own. That is why place
    // starts at 0 again for each row.
    BindClick(cell, move(place++));
  });
  place = 0;
  points_.Fill(pointGrid, point, list, [&](Handle<Toggle> cell, auto&) { BindClick(cell, move(place++)); });
  place = 0;
  pictures_.Fill(bigImageGrid, bigImage, list, [&](Handle<PicShowItem> cell, RecommendInfo& picture) {
    cell->psp = this;
    // Holding info keeps the message alive, and with it the picture that the reference points
    // into.
    BindClick(cell, [info, &picture](auto) {
      MessageDispatcher<UIMsg>::SendMessage(UIMsg::Shop_JumpPage, 0, Shared<RecommendInfo>(info, &picture));
    });
    SetTxt(cell->lbTitle, GetUIText(picture.tabname()));
    Show(cell->lbTitle, true);
    cell->treasure->spriteName = "figure_shop_" + std::to_string(picture.shopindex());
    // Needs the thumbnail with the same index, so the small row has to be filled before the large
    // one.
    LoadPicture(picture.bg_path(), cell, thumbnails_.items[static_cast<size_t>(place++)]->imageShow);
  });
  BindClick(leftBtn, On<&PicShowPanel::GoLeft>(this));
  BindClick(rightBtn, On<&PicShowPanel::GoRight>(this));
  // An empty list has no first picture to centre.
  if (count_ == 0) return;
  centerOn->onCenter.Set(On<&PicShowPanel::OnCenter>(this));
  centerOn->CenterOn(pictures_.items[0]->object);
}

void PicShowPanel::LoadPicture(const std::string& path, Handle<PicShowItem> large, Handle<TextureWidget> small) {
  const std::string service = ProxyUser::GetServerUrl(PlatformInteraction::Instance()->IsPrd()).Or("ShopPictureUrl");
  if (service.empty() || path.empty()) return;
  Handle<LoadImageController> load = new LoadImageController;
  // Kept so that DropLoads can end it when Init runs again or the panel is destroyed.
  loads_.push_back(load);
  load->LoadImageIgnoreLocal(service + path, "", "", {this, [=] {
                                                        large->image->mainTexture = load->Texture;
                                                        small->mainTexture = load->Texture;
                                                        Show(large->lbTitle, false);
                                                      }});
}

void PicShowPanel::DropLoads() {
  for (auto& load : loads_) Destroy(load);
  loads_.clear();
}

// ---- Moves

void PicShowPanel::Mark(int32 index) {
  const auto place = static_cast<size_t>(index);
  thumbnails_.items[place]->toggle->SetValue(true);
  points_.items[place]->SetValue(true);
}

void PicShowPanel::MoveTo(int32 index) {
  // With no pictures GoLeft asks for -1 and GoRight for 0, and both stop here. With a single one
  // each asks for the picture already shown.
  if (index < 0 || index >= count_ || index == curIndex) return;
  SoundManager::PlayUISound(UISoundID::RotationPicture);
  centerOn->CenterOn(pictures_.items[static_cast<size_t>(index)]->object);
}
// The mouse's wheel turns them, too.
void PicShowPanel::OnCenter(Handle<SceneObject> picture) {
  for (int32 i = 0; i < count_; i++) {
    if (pictures_.items[static_cast<size_t>(i)]->object != picture) continue;
    curIndex = i;
    // Gives the picture its full time however it got here, and makes IsMoving true for the next
    // half second: at 4.7 left, 5 - 4.7 is 0.3, and a press is ignored.
    remainInterval = playInterval;
    Mark(i);
  }
}

void PicShowPanel::GoLeft() {
  // Goes round at the ends: of four pictures, 3 comes to the left of 0.
  if (!IsMoving()) MoveTo(curIndex == 0 ? count_ - 1 : curIndex - 1);
}
void PicShowPanel::GoRight() {
  if (!IsMoving()) MoveTo(curIndex + 1 < count_ ? curIndex + 1 : 0);
}

void PicShowPanel::Update() {
  remainInterval -= Time::deltaTime;
  if (remainInterval <= 0) GoRight();
}
