#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Maths.h"
#include "ui/Screen.h"

class AchievementCardControl;
class AchievementScreenControl;
class SpriteRenderer;

// Badges on a ring, and behind each a ring with the achievements that count for it. One that is complete is claimed
// with a tap.
class AchievementScreen final : public Screen<AchievementScreenControl> {
 public:
  static constexpr const char* AchievementAtlasPath = "Prefab/UI/$AchievementScreen/AchievementAtlas.prefab";

  void OnLoadSuccess() override;
  void UpdateAchievementTypesDes();  // of the badge in front
  void UpdatachievemenItemDes();     // of the achievement in front

 private:
  enum class AcRare { ALL, Silver, Gold };  // the last two: not had yet, had
  struct Badge {
    bool isSpecial = false;  // to be claimed now
  };

  // ---- Badges; they are counted from 1
  void UpdateAchievemenType();
  void ShowFifthBadge(bool on);
  void OnPressBadge(int32 id, bool isPressed);
  void ClaimBadge(int32 id);
  void OpenBadge(int32 id);
  void ShowView(bool isOfBadges);

  // ---- Achievements
  void UpdateCurrProgress();
  void GetcurrList();
  void UpdateAchievementItems();
  void ShowCard(size_t card, Ptr<Data::Achievement> row);
  void Choose(AcRare rare);
  void ToggleList(bool open);
  void OnDragPanel(float way);
  void OnPressCard(int32 card, bool isPressed);
  void SetCardPosFormat();
  void MoveTo(float value);

  void Refresh();
  std::vector<Badge> badges_;
  int32 CurrSubtype = 0;  // the badge whose achievements are shown
  int32 currDataNum = 0;  // badges on the ring; 0: not known yet
  bool bHaveDrag = false, bListOpen = false;

  AcRare acRare = AcRare::ALL;
  int32 finishCount = 0, totalCount = 0;
  std::vector<Ptr<Data::Achievement>> mAchievementDataList;        // round the ring; absent: an empty card
  std::vector<std::pair<Ptr<Data::Achievement>, bool>> shown_;     // on each card, and whether the player has it
  float horizontalTargetValue = 0, currHorizontalTargetVaule = 0;  // of the ring, and where it stood last
  float moveLeftLimit = 0, moveRightLimit = 0;
};
