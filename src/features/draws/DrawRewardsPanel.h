#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class DrawResCard;
class DrawResControl;
class TimelineDirector;
class Toggle;

// Shows the soul cores that have been drawn: a stone forms, the player breaks it, each core has its moment, and in the
// end all lie there as cards.
class DrawRewardsPanel final : public Screen<DrawResControl> {
 public:
  void InitRes(Shared<Proto::CS::ResDrawCardRewards> reward);       // from the beginning, also while it shows others
  Handle<SceneObject> GetGameobject() const { return mPanelRoot; }  // hidden while something else is looked at
  void OnClickBtnSure();

  void OnLoadSuccess() override;
  void OnClose() override;

  // --- How every screen shows a new core
  static std::string GetQualityColor(int32 quality);  // opens a colour in a label's text
  static std::string GetQualityPic(int32 quality);
  static std::string GetFashionQualityPic(int32 quality);
  static std::string GetSprName(int32 type);
  static std::string SetSoulCoreType(int32 type);  // its name
  // One that has a picture in place of a body.
  static void ShowFlatFigure(Handle<SceneObject> figure, const Data::Soulcore& core, int32 sortingOrder);

 private:
  struct Haste {  // the first play runs faster than the world
    Haste();
    ~Haste();
  };
  void PlaceSkipButtons();

  // --- The stone (DrawStone.cpp)
  void PrepareFlash(int32 quality);
  void StartPart(bool isFirst);
  Routine WaitForPart(float seconds);
  Routine PlaySounds(bool isFirst);
  void EndPart();
  void StopPart();
  void ShowStone(bool isWaiting);
  void OnClickStone();
  void OnClickSkip();

  // --- Core by core (DrawReveal.cpp)
  void ShowResult();
  Routine Reveal();
  void EndReveal();
  void OnClickSkipAll();
  void OnClickSkipOne();
  void ShowSoulCore(Ptr<Data::Soulcore> core);
  void ShowCherish(bool isCherish);
  void TakeFigure(Handle<SceneObject> copyFrom, Ptr<Data::Soulcore> core);
  Routine PlayFigure(int32 quality);
  void SwitchRoleBack(int32 quality);

  // --- The cards
  void ShowPage();
  Routine TurnCards(std::vector<Handle<DrawResCard>> cards);
  void ChangePage(int32 page);
  void PageBefore() { ChangePage(cardPage - 1); }
  void NextPage() { ChangePage(cardPage + 1); }
  void ShowCurrency();
  void OnClickBtnAgain();

  Shared<Proto::CS::ResDrawCardRewards> res;
  int32 num = 0, totalPage = 0, cardPage = 0, currencyId = 0;
  std::vector<Ptr<Data::Soulcore>> waitForShowList;
  Ptr<Data::Soulcore> revealed_;  // the latest
  std::vector<Handle<Toggle>> toggles;

  Handle<TimelineDirector> playable;  // the part that runs
  bool isFirstPart_ = false;
  std::optional<Haste> haste_;
  Handle<RoutineRun> part_, sounds_, reveal_, figure_, cards_;
  Handle<SceneObject> FlashTransform, cherishEff;
  bool isSkip = false, isLoadCherish = false;
  enum class Pause { None, Hold, Next } pause_ = Pause::None;  // the player may cut it short
};
