#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Component.h"

class Label;
class Sprite;

// Who fought: head, name, level and job of a role.
class PvpRoleInfoItem final : public Component {
 public:
  Handle<Sprite> spHeadIcon, spCampIcon;
  Handle<Label> lbLv, lbName, lbJobSign;

  void Init(const Proto::CS::PVPRoleInfo& role);
  void Init(int32 camp, int32 lv, const std::string& name, int32 job, int32 jobSign);
  void InitPVPResult(const Proto::Com::RoleInfo& role);  // with his power
  void Fields(FieldList& f) override;

 private:
  void Show(int32 lv, const std::string& name, int32 job, int32 jobSign, const std::string& line);
};

// A past duel. The viewer stands first.
class PvpHistoryItem final : public Component {
 public:
  Handle<PvpRoleInfoItem> p1InfoItem, p2InfoItem;
  Handle<Sprite> spIsSuccessed;
  Handle<Label> lbTime;
  Handle<SceneObject> btnShare;

  void Start() override;
  void Init(const Proto::CS::PVPBattleInfo& record, uint64 viewerUid);
  void Fields(FieldList& f) override;
};
