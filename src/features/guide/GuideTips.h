#pragma once
#include <string>

#include "Forward.h"
#include "ui/UIControlBase.h"

class Label;

// Kinds of reminders: rows of their table, and the functions that must be open.
enum class GuideTipsType : int32 {
  BossRush = 7,
  InstanceRank = 142,
  TeamBattle = 144,
  HandbookActive = 151,
  PassportReward = 155
};

// Reminds the player of something that he could do now.
class GuideTips {
 public:
  explicit GuideTips(Ptr<Data::Remind> remind) : remind_(remind) {}
  int32 Id() const;
  std::string Context() const;
  bool CheckTips() const;   // it is worth a reminder
  void QuestGuide() const;  // leads there

 private:
  Ptr<Data::Remind> remind_;
};

// Its row in the city's list.
class GuideTipsItem final : public UIControlBase {
 public:
  Handle<Label> lbTipsContext;
  Handle<SceneObject> btnGuide, btnCancel;
  void Init(Shared<GuideTips> tips);
  void InitLanguage();
  void Fields(FieldList& f) override;

 private:
  void OnClickGuide() { tipsData_->QuestGuide(); }
  void OnClickCancel();
  Shared<GuideTips> tipsData_;
};
