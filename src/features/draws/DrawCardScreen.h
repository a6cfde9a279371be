#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class DrawCardActivity;
class DrawCardScreenControl;
enum class DrawCardActivityEnum : int32 { Gold = 1, Diamond };

// The draws of old: an offer for gold and one for diamonds. No road leads here any more.
class DrawCardScreen final : public Screen<DrawCardScreenControl> {
 public:
  void UpdateOneDrawState(const Proto::CS::DrawCardInfoRes& res);
  void UpdateDrawResult(const Proto::CS::DrawCardRes& res);
  float PlayTakeOutCardAnimation();  // s that it takes
  void ShowTakeOutCardEff(bool show);
  void ShowDrawInfo(bool show);
  static inline Handle<DrawCardActivity> mCurrentOptActivity;  // pressed last

  void OnLoadSuccess() override;
};
