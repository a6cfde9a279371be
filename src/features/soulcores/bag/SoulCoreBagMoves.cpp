// The areas of the bag's screen slide; the figure moves with them.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreenControl.h"
#include "net/records/SoulCores.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/DragObject.h"

namespace {

constexpr float kSlide = 0.7f, kSettle = 0.2f, kOvershoot = 50, kToDraw = 0.6f;  // s, s, units, s
// Where the figure rests on each page. OpenCardCultivate places it without a slide and repeats
// -289 and -19 as plain numbers, so change them together.
constexpr float kFigureY = -19, kInBag = 181, kInCultivate = -289, kInDraw = -23;

float XOf(const Component& part) { return part.object->localPosition.x; }
// Starts from where the part is now, so a slide that breaks off another goes on without a jump.
// The height is not taken from the part: one that does not rest at 0 must pass its own.
void Slide(Handle<PositionTween> part, float to, float seconds, float y = 0) {
  part->SetEnabled(true);
  part->PlayFrom({XOf(*part), y, 0}, {to, y, 0}, seconds);
}

}  // namespace

// How far the pages slide: the next one waits beyond the edge.
float SoulCoreBagScreen::Width() const {
  // A centred page is out of sight once its middle is half its own width plus half the visible
  // width away. The display is first turned into the panel's units. With an own width of 1422 and
  // 1920 visible that is 1671; on a narrower display it is the own width, 1422.
  const float own = control->fitScreenWidget ? static_cast<float>(control->fitScreenWidget->Width()) : 1422;
  return (own + std::max(own, UIRoot::DisplaySize().x / mPanelRoot->localScale.x)) / 2;
}

// Where the list and the buttons wait while only the figure is seen.
float SoulCoreBagScreen::ListAway() const { return 722 - Width(); }
// With a Width of 1422 the list waits at -700 and the buttons at 150. Each unit more sends both
// one unit further outwards.
float SoulCoreBagScreen::ButtonsAway() const { return Width() - 1272; }

// What has slid away stays beyond the edge when the display changes its size.
void SoulCoreBagScreen::FitScreen() {
  ScreenBase::FitScreen();
  // Opened for a single core, the screen hides the bag's page and has the other one at rest in the
  // middle, so nothing waits beyond an edge.
  if (mode_ == Mode::Cultivate) return;
  auto& c = *control;
  (toCultivate_ ? c.goBagMove : c.goCultivateMove)->object->localPosition.x = toCultivate_ ? -Width() : Width();
  // The list and the buttons are away only while the figure is seen alone; otherwise they rest at
  // 0, whatever the width.
  if (!toDraw_) return;
  c.goBagItemAreaMove->object->localPosition.x = ListAway();
  // The arrows lie inside the button area, so they are moved back by as much as it moves: if it
  // goes from 150 to 250, they lose 100 and stay where they were on the screen.
  const float further = ButtonsAway() - XOf(*c.goBagBtnAreaMove);
  c.goBagBtnAreaMove->object->localPosition.x += further;
  for (auto& arrow : {c.btnInfoToLast, c.btnInfoToNext}) arrow->localPosition.x -= further;
}

void SoulCoreBagScreen::BindMoves() {
  auto& c = *control;
  // The cultivate page starts to the right of the display, which is why pulling to one side
  // fetches it and pulling to the other sends it back.
  c.goCultivateMove->object->localPosition = {Width(), 0, 0};
  for (auto& area : {c.bagDargArea, c.stage->btnSoulCore3DTurn->GetOrAdd<DragObject>()}) {
    // A new press ends the effect of the last drag. Until then OnDrag ignores what follows after
    // it has brought the list back.
    area->PressPanel = {this, [this](bool) { isPulledBack_ = false; }};
    area->DragPanel = On<&SoulCoreBagScreen::OnDrag>(this);
  }
  for (auto& back : {c.bagDargArea->object, c.btnViewBack})
    BindClick(back, {this, [this] {
                       if (!toDraw_) return;
                       SoundManager::PlayUISound(UISoundID::BtnBack);
                       OnBagAreaToDraw(false);
                     }});
  BindClick(c.btnToCultivate, {this, [this] {
                                 // Stopped here, before the sound: OnBagAreaMove itself would
                                 // accept a call during a slide and start over.
                                 if (isMoving_) return;
                                 Click();
                                 OnBagAreaMove(true);
                               }});
  BindClick(c.btnDraw, {this, [this] {
                          Click();
                          OnBagAreaToDraw(true);
                        }});
}

void SoulCoreBagScreen::OnDrag(Vector2) {
  const int32 side = PulledAside();
  // While the figure is seen alone, a drag to either side brings the list back. The flag keeps the
  // rest of that same drag from sliding on to the cultivate page.
  if (toDraw_) {
    isPulledBack_ = true;
    return OnBagAreaToDraw(false);
  }
  if (isPulledBack_) return;
  // Each page answers to one direction only, so further drag events of the same pull do not start
  // the slide again.
  if (toCultivate_ && side > 0) {
    TittleBar::PopCloseNoClick();
    OnBagAreaMove(false);
  } else if (!toCultivate_ && side < 0) {
    OnBagAreaMove(true);
  }
}

void SoulCoreBagScreen::OnBagAreaMove(bool toCultivate) {
  if (toDraw_) return;
  // A drag or the back button may turn a slide around. The old routine has to stop, or it would
  // still settle its own page and clear isMoving_ in the middle of the new slide.
  if (move_) control->StopRoutine(move_);
  // Set before the slide begins, not at its end, so that OnDrag and FitScreen already go by the
  // page that is coming.
  toCultivate_ = toCultivate;
  CloseBoxes(false);
  if (toCultivate)
    TittleBar::ShowTittle(true,
                          {this,
                           [this] {
                             SoundManager::PlayUISound(UISoundID::BtnBack);
                             OnBagAreaMove(false);
                           }},
                          GetUIText("titlebar_soulcoreCultivate"));
  else
    TittleBar::SetLittle(GetUIText("titlebar_soulcorebag"));
  move_ = StartRoutine(MoveBagArea(toCultivate));
}

Routine SoulCoreBagScreen::MoveBagArea(bool toCultivate) {
  auto& c = *control;
  isMoving_ = true;
  // The page that arrives runs 50 units past the middle, in the direction it came from the edge,
  // and settles back to 0 afterwards; the one that leaves goes a full Width. Both steps take 0.9
  // s, and isMoving_ holds for all of it.
  Slide(c.goBagMove, toCultivate ? -Width() : kOvershoot, kSlide);
  Slide(c.goCultivateMove, toCultivate ? -kOvershoot : Width(), kSlide);
  Slide(c.goSoulCore3DMove, toCultivate ? kInCultivate : kInBag, kSlide, kFigureY);
  SoulCoreStage::MoveBloom({toCultivate ? -0.12f : -0.84f, 0.73f}, kSlide);
  for (auto& fade : {c.goBagAlpha, c.gobtnInfoAreaAlpha})
    if (fade) fade->Play(toCultivate);
  // The effect goes out as soon as the bag leaves, but returns only when the bag has come back.
  if (toCultivate) Show(c.goToCultivateEffect, false);
  AWAIT(Seconds(kSlide));
  Slide(toCultivate ? c.goCultivateMove : c.goBagMove, 0, kSettle);
  if (!toCultivate) Show(c.goToCultivateEffect, true);
  AWAIT(Seconds(kSettle));
  isMoving_ = false;
}

void SoulCoreBagScreen::OnBagAreaToDraw(bool toDraw) {
  // Refused on the cultivate page, during a slide, or when nothing would change. As no slide can
  // be running past this line, move_ may be overwritten without stopping a routine.
  if (toCultivate_ || isMoving_ || toDraw == toDraw_) return;
  if (toDraw)
    TittleBar::ShowTittle(false);
  else
    TittleBar::ShowTittle(GetUIText("titlebar_soulcorebag"), false);
  toDraw_ = toDraw;
  Show(control->btnViewBack, toDraw);
  move_ = StartRoutine(MoveToDraw(toDraw));
}

Routine SoulCoreBagScreen::MoveToDraw(bool toDraw) {
  // Slide sets the height too, so both areas have to be given theirs in either direction.
  constexpr float kY = -24;
  auto& c = *control;
  // The arrows need this value as well. With the buttons at 150, the left arrow goes to -59 - 23 -
  // 181 - 150 = -413 within their area, which is 204 to the left on the screen, just as far as the
  // figure moves from 181 to -23.
  const float buttons = ButtonsAway();
  isMoving_ = true;
  Slide(c.goBagItemAreaMove, toDraw ? ListAway() : 0, kToDraw, kY);
  Slide(c.goBagBtnAreaMove, toDraw ? buttons : 0, kToDraw, kY);
  Slide(c.goSoulCore3DMove, toDraw ? kInDraw : kInBag, kToDraw, kFigureY);
  // They lie among the buttons, but stay beside the figure.
  for (auto& [arrow, x] : {std::pair(c.btnInfoToLast, -59.0f), std::pair(c.btnInfoToNext, 421.0f)})
    PositionTween::Begin(arrow, kToDraw, {toDraw ? x + kInDraw - kInBag - buttons : x, 0, 0});
  SoulCoreStage::MoveBloom({toDraw ? -0.52f : -0.84f, 0.73f}, kToDraw);
  AWAIT(Seconds(kToDraw));
  isMoving_ = false;
}

// ---- The figure

void SoulCoreBagScreen::UpdateMonster3D(bool show) {
  // Asked to show while no core is selected, it leaves everything as it is; to take the figure
  // away, callers must pass false.
  if (show) {
    if (auto core = Selected()) ShowFigure(*core->sData, core->sInfo->Id);
    return;
  }
  Show(control->goName, false);
  control->stage->Clear();
}

void SoulCoreBagScreen::ShowFigure(const Data::Soulcore& row, int32 coreId) {
  auto& c = *control;
  Show(c.goName, true);
  SetTxt(c.lbSoulcorePrefix, GetUIText(row.first_name()));
  SetTxt(c.lbSoulcoreName, GetUIText(row.last_name()));
  Color color;
  // The colour comes back through the second argument. Both halves of the name share it, and a
  // quality above 3 adds an outline.
  DataManager::GetQualityInfoColor(static_cast<SoulCore_QUALITY>(row.quality()), color);
  c.lbSoulcorePrefix->color = c.lbSoulcoreName->color = color;
  c.lbSoulcorePrefix->effect = c.lbSoulcoreName->effect = row.quality() > 3 ? LabelEffect::Outline : LabelEffect::None;
  const bool isOneWord = AppGlobal::WordsLanguage == LanguageType::zh_CN;  // without a blank between its halves
  c.lbSoulcorePrefix->object->localPosition.x = isOneWord ? -75 : -80;
  // The sign is optional in the layout. Without it the name is not centred either.
  if (c.spSoulcoreType) {
    c.spSoulcoreType->spriteName = DataManager::Instance()->GetSoulcoreTypeIconName(row.type());
    // Sign and name stand together above the figure's middle, however long the name is.
    const float first = c.lbSoulcorePrefix->PrintedSize().x, last = c.lbSoulcoreName->PrintedSize().x;
    const float drawn = first * (isOneWord ? 0.9f : 1.04f);  // a title's letters differ from what is reckoned
    // For a first half 100 wide the sign stands at -106 in Chinese and at -120 elsewhere.
    c.spSoulcoreType->object->localPosition.x = -16 - drawn;
    // The halves meet near 0, so the longer one pulls the name off the middle. With 100 and 160
    // the whole moves 30 to the left.
    c.goName->localPosition.x = (first - last) / 2;
  }
  c.stage->ShowFigure(row.id(), coreId);
  c.stage->ShowCherishEff(row.is_cherish());
}
