#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Button;
class ChestRewardItem;
class Grid;
class Label;
class Sprite;
namespace DataMgr {
struct DropItem;
}

// What a chest holds, in a list beside it.
class RewardChestTips final : public Component {
 public:
  Handle<Sprite> ItemTipsBg;
  Handle<SceneObject> ItemTemplate;
  Handle<::Grid> Grid;
  void UIShow(const std::vector<DataMgr::DropItem>& drops, Vector3 position);
  void UIHide();
  void Fields(FieldList& f) override;

 private:
  std::vector<Handle<ChestRewardItem>> rewardItemList;
};

// Writes texts of the language table into labels, once.
class DialogLanguage final : public Component {
 public:
  struct LanguageLabel {
    Handle<Label> label;
    std::string languageId;
    void Fields(FieldList& f);
  };
  std::vector<LanguageLabel> languageLabels;
  void Start() override;
  void Fields(FieldList& f) override;
};

// Says that the connection is lost, until the player has read it.
class NetMissDialog final : public Component {
 public:
  Handle<SceneObject> popRoot;
  Handle<Button> btnYes;
  Handle<Label> lbContent;
  void Show(const std::string& info, Action<> then);
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void OnClickedYes();
  Action<> callback_;
};
