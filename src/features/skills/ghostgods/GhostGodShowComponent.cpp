/*
 * Shows a ghost god in whatever widgets the host has supplied and passes touches on to it. Data
 * enters through SetInstanceInfo for an owned one or SetTempletInfo for a bare template, and both
 * end in UpdateInfo, which draws everything including the chips. UpdateChipInfo can also be called
 * alone, but needs a template to have been set.
 */
#include "features/skills/ghostgods/GhostGodShowComponent.h"

#include "com/com_ghost_god.pb.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_ghost_god_base.pb.h"
#include "engine/ui/Widgets.h"
#include "features/skills/ghostgods/GhostGodScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/GhostGods.h"
#include "ui/SmallWords.h"

void GhostGodShowComponent::Fields(FieldList& f) {
  f("btn_icon", btn_icon, Optional)("btn_get", btn_get, Optional)("sp_quality", sp_quality, Optional);
  f("sp_pos", sp_pos, Optional)("sp_head", sp_head, Optional)("sp_property", sp_property, Optional);
  f("lbl_name", lbl_name, Optional)("lbl_level", lbl_level, Optional)("lbl_chip", lbl_chip, Optional);
  f("sli_chip", sli_chip, Optional)("qualityEffs", qualityEffs, Optional);
}

void GhostGodShowComponent::OnEnable() {
  BindClick(btn_icon, On<&GhostGodShowComponent::OnClickGhostGodItem>(this));
  BindClick(btn_get, On<&GhostGodShowComponent::OnClickGetGhostGod>(this));
}

void GhostGodShowComponent::SetInstanceInfo(Shared<Proto::Com::GhoestGodBaseInfo> info) {
  // Stored first, because SetTempletInfo goes straight on to draw and UpdateInfo reads the level
  // and position from it.
  instanceInfo = info;
  SetTempletInfo(DataManager::Instance()->GetGhostGodInfo(info->id()));
}

void GhostGodShowComponent::SetTempletInfo(Ptr<Data::GhostGodBase> info) {
  // A missing template leaves the former picture in place.
  if (!info) return;
  templetInfo = info;
  UpdateInfo();
}

void GhostGodShowComponent::UpdateInfo() {
  // Qualities count from 1 and the effects from 0, so quality 3 shows qualityEffs[2].
  if (sp_quality) ShowOnly(qualityEffs, templetInfo->init_quailty() - 1);
  SetGhostGodPic(sp_head, templetInfo->head_icon());
  SetGhostGodPicTemp(sp_property, DataManager::GetGhostPropertySprite(templetInfo->property_type()));
  SetTxt(lbl_name, GetUIText(templetInfo->name()));
  // Level and position belong to an owned ghost god; a bare template has neither.
  if (instanceInfo) {
    SetTxt(lbl_level, static_cast<int32>(instanceInfo->level()));
    Show(lbl_level, true);
    Show(sp_pos, instanceInfo->pos() > 0);
  }
  UpdateChipInfo();
}

void GhostGodShowComponent::UpdateChipInfo() {
  if (!lbl_chip && !sli_chip) return;
  const int32 have = Store()->GetGhostChipInfo(templetInfo->id())->count();
  // At least 1, as it is the divisor below. With 15 chips of 60 the label reads "15/60" and the
  // slider stands at 0.25.
  const int32 need = std::max(templetInfo->chip_to_ghost_value(), 1);
  SetTxt(lbl_chip, std::to_string(have) + "/" + std::to_string(need));
  if (sli_chip) sli_chip->SetValue(static_cast<float>(have) / static_cast<float>(need));
}

void GhostGodShowComponent::ShowQuality(bool bVisible) { Show(sp_quality, bVisible); }

void GhostGodShowComponent::SetGhostGodPic(Handle<Sprite> sprite, const std::string& resPath) {
  GhostGodScreen::SetGhostSpriteWithColor(sprite, resPath, GhostGodScreen::ghostGodAtlasPath, Color::white);
}
void GhostGodShowComponent::SetGhostGodPicTemp(Handle<Sprite> sprite, const std::string& resPath) {
  // The atlas is fixed here, so callers give the sprite's name alone. An empty name falls back to
  // a default picture.
  GhostGodScreen::SetGhostSpriteWithColor(sprite, "NewUIGhostAndGod," + (resPath.empty() ? "pic_gsth_bing" : resPath),
                                          "Prefab/UI/$GhostAndGodUI/", Color::white);
}

// Both actions are called, so a host can listen to the one it needs. The instance is null if only
// a template was set.
void GhostGodShowComponent::OnClickGhostGodItem() {
  clickAction(instanceInfo);
  clickBaseAction(templetInfo);
}

void GhostGodShowComponent::OnClickGetGhostGod() {
  if (!templetInfo) return;
  // Asks the server only when the chips suffice: with 60 needed, 59 send nothing.
  if (Store()->GetGhostChipInfo(templetInfo->id())->count() >= templetInfo->chip_to_ghost_value())
    CClientSendMessage::SendGhostGodChipToGhotsReq(templetInfo->id());
}
