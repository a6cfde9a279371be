#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class EquipEntryControl;
class Grid;
class Label;
class PositionTween;

enum class SuspendTextColor : int32 { SuspendTextColor_Green, SuspendTextColor_Red };  // up and down

// Short tips that float up and fade. The same text doesn't come again while it can be read.
class UISuspendTextMgr final : public Component {
 public:
  static void PushCommonTipText(const std::string& tips, bool showInNPCCamera = false);
  // Of two keys of results that exclude each other: however fast somebody clicks, he reads the latest.
  static void PushEither(bool isFirst, const std::string& first, const std::string& second);
  static void PushItemGetTipText(int32 itemId, int32 itemCount);  // "Gold×500", where no window shows what has come
  // An attribute has changed; its type is a number of Proto::CS::EquipWashType, its name a key of the language table.
  static void PushAttrTipText(float old_value, float new_value, int32 attr_type, SuspendTextColor change_type,
                              bool showInNPCCamera = false);
  static void PushAttrTipText(float old_value, float new_value, const std::string& attrName,
                              SuspendTextColor change_type, bool showInNPCCamera = false);
  static void PushBattleScoreText(int32 currentScore, int32 newScore);  // rolls from one to the other
  static void Drop();  // what shows: for a page that opens where it stands

  // To copy from.
  Handle<Label> lbCommonTips, lbBattleScore;
  Handle<EquipEntryControl> lbAttrTips;
  std::vector<std::string> attrChangeAnis;  // clips of its arrow, up and down
  Handle<Grid> tipsGrid;                    // holds what is seen
  Handle<PositionTween> tipsGridPos;
  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  struct Tip {
    std::string text;  // of a common one, or the key of the attribute's name
    bool isAttribute = false;
    int32 attr_type = 0;
    float old_value = 0, new_value = 0;
    SuspendTextColor change_type{};
    float since = 0;              // what the change is counted from
    Handle<SceneObject> shown{};  // once it is
    bool isAgain = false;         // a loading screen has covered it
  };
  static void Push(Tip tip);
  static std::string AttributeLine(const Tip& tip, float value);
  Routine ShowPropChangeText();
  Routine ShowTipsFade();
  Routine CommonTipCool(std::string text);
  Routine ShowAttrChangeText(Handle<Label> label, Tip tip);
  void Raise();
  void TakeBack(const std::string& text);
  void ShowTip(Tip tip);
  std::vector<Tip>::iterator SameAs(const Tip& tip);
  void Forget(std::vector<Tip>::iterator shown);
  bool GoOn(Tip& tip);
  Handle<SceneObject> MakeAttributeTip(const Tip& tip);

  static inline Handle<UISuspendTextMgr> s_instance;
  std::vector<Tip> waiting_;
  std::vector<std::string> commonTipList;  // texts that may not come again yet
  std::vector<Tip> tTips;                  // on the screen
  Handle<RoutineRun> fade_;

  Handle<Label> lbShowBattleScore;
  int32 mCurrentScore = 0, mNewScore = 0;
  float mShowScore = 0;
};

// Removes its object: when a tween that it is tied to ends, or a cutscene of the battle begins.
class UISuspendTextFinish final : public Component {
 public:
  void Update() override;
  void OnFinish();
};
