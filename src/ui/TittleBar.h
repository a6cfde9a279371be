#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "lang/Action.h"
#include "lang/NamedEnum.h"

class Label;
class Panel;
class Sprite;

// Groups of a currency and its amount.
enum class TittleConType : int32 { gem = 1, coin, pow, skillNum, talentNum, hunYu };

// The bar with title, close button and currencies that screens share. Each pushes its entry once it has loaded; the
// close button takes it away again and calls its action, normally OnClickClose:
//
//   TittleBar::ShowTittle(true, On<&MailScreen::GoBack>(this), GetUIText("uiMailTitle"));
class TittleBar final : public Component {
 public:
  using Callback = Action<Handle<SceneObject>>;  // gets the clicked button; nothing when code closes

  // Both push an entry; without an action they do nothing. Depth and order are those of the bar's panel.
  static void ShowTittle(bool show, Callback _eventCallback, const std::string& tittle, bool isSkillTree = false,
                         int32 depth = 1000, int32 order = 10, bool isShowHardMode = false);
  static void ShowTittleNew(bool show, Callback _eventCallback, const std::string& tittle, int32 depth, int32 order,
                            bool isShowHardMode, std::vector<TittleConType> tittleConType);
  // Without any entry.
  static void ShowTittle(bool show);
  static void ShowTittle(const std::string& tittle, bool isSkillTree);
  static void SetLittle(const std::string& con);  // the title alone

  // On the present entry.
  static void ShowTittleTalent(const std::string& tittle);
  static void ShowHardMode(bool isShowHardMode);
  static void HideBackground();  // the screen has one of its own
  static int32 GetTitleStackCount();
  static bool CanPopClose() { return GetTitleStackCount() > 0; }
  static void InvokebtnClose();                      // as a click on the close button
  static void PopCloseNoClick();                     // for a screen that closes in another way
  static void PopCloseNoClick(const Callback& own);  // the same, though another title may have come over it
  static void ClearTittleBar();

  static inline Handle<TittleBar> instance;
  void SetTopCurrency();  // all amounts
  void RefreshCount();
  void RefreshTalentNum();
  void SetBtnCloseAnchor(Vector4 offsets);  // left, right, top, bottom; until the bar is shown anew
  void ResetBtnCloseAnchor() { SetBtnCloseAnchor(btnCloseAnchor_); }
  void ShowOrHideResources(bool show);

  Handle<SceneObject> tittleOBJ, goBg, resourceOBJ, btnClose;
  Handle<SceneObject> btnPowerAdd, btnGuBiAdd, btnHunShiAdd, btnHunYuAdd, btnSkillAdd, btnTalentAdd;
  Handle<Label> LbBagTitle, lbHardMode;
  Handle<Label> lbItemNumGold, lbItemNumJewels, lbItemNumPower, lbItemNumHunYu, lbItemNumSkill, lbItemNumTalent;
  Handle<Sprite> spHardMode;
  Handle<Panel> iPanel;
  void Awake() override;
  void Start() override;
  void Update() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  struct TitleData;
  static std::vector<TitleData>& Entries();  // the last is shown
  static void Push(TitleData entry);
  static void Close(Handle<SceneObject> clicked, bool keepsGroups);
  static void ShowLast(bool keepsGroups);
  static void TakeAway(auto isGone);
  void Show(const TitleData& entry, bool keepsGroups = true);
  void SetItemActive(const std::vector<TittleConType>& groups);
  void ShowHardModeIcon(bool show);
  void BtnCloseClick(Handle<SceneObject> obj);
  void OnClickCurrencyAdd(int32 id);
  void InitTitleBar();
  Vector4 btnCloseAnchor_;
};

// The bar of the page below, while one with a head of its own lies above. It comes back if it was seen before.
class CoverTitle {
 public:
  CoverTitle();
  CoverTitle(const CoverTitle&) = delete;
  ~CoverTitle();

 private:
  bool wasSeen_;
};
