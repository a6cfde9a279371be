/*
 * Shows help as a window of one or more pages, which the player turns with buttons or points. Show
 * fills pageList from a table row or from the text itself, has SystemHelperPage draw, and then
 * updates points, title and window size; SelectPage draws another page and updates again. The
 * order counts: points must exist before UpdatePages colours them, and the text must be laid out
 * before it is measured. Messages hide the window and bring it back, and isOpen decides whether a
 * hide is final.
 */
#include "ui/tips/SystemHelperDialog.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_language_role.pb.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Widgets.h"
#include "features/settings/GameSystemSetting.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/WidgetTemplates.h"

class PlotDialogScreen;

WIDGET(SystemHelperDialog);

// --- a page ---

int32 SystemHelperPage::StringLength(const std::string& s) { return static_cast<int32>(s.size() / 3 * 2); }

// Draws one page over the last one. Labels are kept between calls and their number is matched to
// the lines, so textList[i] belongs to lines[i]. An empty text hides the table and leaves the
// labels as they are.
void SystemHelperPage::ShowPage(const std::string& text, const std::string& picName) {
  const bool hasPicture = !picName.empty();
  ::Show(sp2dPic, hasPicture);
  if (hasPicture) CommonUtil::PictureSwitch(sp2dPic, picName);
  // A picture takes room from the text: the visible part shrinks from 360 to 90 and moves down.
  scrollView->object->localPosition = {0, hasPicture ? -164.0f : 20.0f, 0};
  auto panel = scrollView->GetPanel();
  panel->clipRegion = {0, 0, 800, hasPicture ? 90.0f : 360.0f};
  // Otherwise the offset scrolled to on the page before would carry over.
  panel->clipOffset = {};

  ::Show(textTable, !text.empty());
  if (text.empty()) return;
  auto parts = Split(text, '|');
  // "a|b|c" shows c, "a|b" shows b, and a text without a bar is shown whole.
  auto lines = Split(parts.size() > 2 ? parts[2] : parts.back(), '\n');
  while (textList.size() > lines.size()) {
    ::Show(textList.back(), false);
    Destroy(textList.back()->object);
    textList.pop_back();
  }
  while (textList.size() < lines.size()) {
    textList.push_back(AddChild(textTable->object, lbText));
    textList.back()->object->localScale = lbText->object->localScale;
  }
  int32 longest = 0;
  for (size_t i = 0; i < lines.size(); i++) {
    textList[i]->SetText(lines[i]);
    textList[i]->resizeCollider = false;
    if (auto box = textList[i]->Get<BoxCollider>()) box->size.x = 1960;
    longest = std::max(longest, StringLength(lines[i]));
  }
  ::Show(lbText, false);
  // The rows are placed after their texts are set, and the view goes back to its start after that,
  // when the content has its new size.
  textTable->Reposition();
  scrollView->ResetPosition();
  const bool isChinese = AppGlobal::GameSetting()->GetSetting("setting.words_language") == 0;
  // Short Chinese lines move the table right, towards the middle: a longest line of 40 gives 40 /
  // 20 * -87 = -174. At 80 the formula would reach -348, the fixed value, so there is no jump at
  // the limit.
  textTable->object->localPosition.x = isChinese && longest < 80 ? static_cast<float>(longest) / 20 * -87 : -348;
}

void SystemHelperPage::Fields(FieldList& f) {
  f("sp2dPic", sp2dPic)("scrollView", scrollView)("textTable", textTable)("lbText", lbText);
}

// --- the dialog ---

void SystemHelperDialog::Start() {
  BindClick(btnClose, On<&SystemHelperDialog::OnClickedClose>(this));
  BindClick(closeMask, On<&SystemHelperDialog::OnClickedClose>(this));
  BindClick(btnLast, On<&SystemHelperDialog::OnClickLastPage>(this));
  BindClick(btnNext, On<&SystemHelperDialog::OnClickNextPage>(this));
  ::Show(pagePointItem, false);
  using Bus = MessageDispatcher<MsgConst>;
  Bus::AddListener(MsgConst::Msg_StartInterac_Hidesacrifice, On<&SystemHelperDialog::OnHide>(this));
  Bus::AddListener(MsgConst::Msg_StartInterac_Showsacrifice, On<&SystemHelperDialog::OnShow>(this));
  // A message sent before the listeners were added doesn't reach them, so a plot dialog that is
  // already there is treated as a hide.
  if (GameUIRoots::GetUI(ScreenRow::Of<PlotDialogScreen>().name)) OnHide();
}

void SystemHelperDialog::OnHide() {
  // Has to be read before the window is hidden, as ActiveSelf would be false afterwards.
  const bool isClosed = rootGo->ActiveSelf() && !isOpen;  // it doesn't come back
  ::Show(rootGo, false);
  if (isClosed) onClose();
}
void SystemHelperDialog::OnShow() {
  // Clears isOpen as it reads it, so a second message doesn't open the window again.
  if (std::exchange(isOpen, false)) ::Show(rootGo, true);
}

void SystemHelperDialog::Show(const std::string& s, int32 page) {
  if (s.empty()) return ::Show(rootGo, false);
  pageList.clear();
  // A text that doesn't parse becomes 0 and is shown as it is. So is a number without a row,
  // though its id is kept for the guide event on closing.
  curHelperDialogId = ParseNumber<int32>(s).value_or(0);
  auto row = curHelperDialogId ? DataManager::Instance()->GetLanguageRoleById(curHelperDialogId) : nullptr;
  if (row) {
    auto add = [this](const std::string& key, const std::string& picture) {
      AddPage(key.empty() ? "" : GetUIText(key), picture);
    };
    add(row->language1(), row->image1());
    add(row->language2(), row->image2());
    add(row->language3(), row->image3());
    add(row->language4(), row->image4());
    add(row->language5(), row->image5());
    add(row->language6(), row->image6());
    add(row->language7(), row->image7());
    add(row->language8(), row->image8());
    // Empty entries were dropped by AddPage, so a row may leave no page at all, and pageList[0]
    // below needs one.
    if (pageList.empty()) return ::Show(rootGo, false);
  } else {
    AddPage(s, "");
  }
  ::Show(rootGo, true);
  pageItem->ShowPage(pageList[0].text, pageList[0].picName);
  if (auto view = pageGrid->object->GetAbove<ScrollView>()) view->ResetPosition();
  pageTween->object->localPosition = {};
  RefreshPointGrid();
  select_page_index = page;
  UpdatePages();
}

void SystemHelperDialog::AddPage(const std::string& text, const std::string& picName) {
  if (!text.empty() || !picName.empty()) pageList.push_back({text, picName});
}
// The page on display stays; a second page brings up the points and buttons and gives the window
// its full height.
void SystemHelperDialog::AddNewPage(const std::string& text, const std::string& picName) {
  AddPage(text, picName);
  RefreshPointGrid();
  UpdatePages();
}

void SystemHelperDialog::RefreshPointGrid() {
  const bool hasPages = pageList.size() > 1;
  ::Show(pagePointGrid, hasPages);
  ::Show(btnLast, hasPages);
  ::Show(btnNext, hasPages);
  if (!hasPages) return;
  while (pointList.size() < pageList.size()) {
    auto point = AddChild(pagePointGrid->object, pagePointItem);
    // The name is the page's index, which OnClickToPage reads back, so it must be set before the
    // list grows.
    point->name = std::to_string(pointList.size());
    BindClick(point, On<&SystemHelperDialog::OnClickToPage>(this));
    pointList.push_back(point->Get<Sprite>());
  }
  // Points are hidden and not removed when a later help has fewer pages.
  for (size_t i = 0; i < pointList.size(); i++) ::Show(pointList[i], i < pageList.size());
  pagePointGrid->Reposition();
}

void SystemHelperDialog::UpdatePages() {
  // select_page_index must lie within pageList, as at() throws otherwise.
  auto parts = Split(pageList.at(static_cast<size_t>(select_page_index)).text, '|');
  lbTitle->SetText(parts.size() > 1 ? parts[0] : GetUIText("uiCommonSysDesc"));
  for (size_t i = 0; i < pointList.size(); i++)
    pointList[i]->color = {1, 1, 1, static_cast<int32>(i) == select_page_index ? 1 : 0.1f};

  // A few lines alone have a window of their size, in the middle of the display.
  constexpr int32 kHeight = 520, kBelow = 40;
  auto window = rootGo->Find("bg")->Get<Widget>();
  const auto lines = pageList.size() == 1 && pageList[0].picName.empty() && !hasOwnButtons
                         ? Layout::BoundsOf(*pageItem->textTable->object, *rootGo)
                         : std::nullopt;
  // With the text's lower edge at y -100, the height is 260 + 100 + 40 = 400, within the limits of
  // 173 and 520. The window then moves up by (520 - 400) / 2 = 60 and the root down by 60, which
  // cancel out.
  window->SetHeight(lines ? std::clamp(kHeight / 2 - ToInt(lines->Min().y) + kBelow, kHeight / 3, kHeight) : kHeight);
  window->object->localPosition.y = static_cast<float>(kHeight - window->Height()) / 2;
  rootGo->localPosition.y = -window->object->localPosition.y;
}

void SystemHelperDialog::SelectPage(int32 index) {
  if (index == select_page_index || index < 0 || index >= static_cast<int32>(pageList.size())) return;
  const Page& page = pageList[static_cast<size_t>(index)];
  pageItem->ShowPage(page.text, page.picName);
  select_page_index = index;
  UpdatePages();
}

void SystemHelperDialog::Turn(int32 by) {
  Click();
  const auto count = static_cast<int32>(pageList.size());
  // Adding count keeps the sum from going negative: from page 0 of 3, a step of -1 gives (0 - 1 +
  // 3) % 3 = 2. There must be a page, which holds while the buttons show, as they need two.
  SelectPage((select_page_index + by + count) % count);
}

void SystemHelperDialog::OnClickToPage(Handle<SceneObject> btn) {
  auto page = ParseNumber<int32>(btn->name);
  // Leaves before the click sound, so the point of the current page stays silent.
  if (!page || *page == select_page_index) return;
  Click();
  SelectPage(*page);
}

void SystemHelperDialog::OnClickedClose() {
  SoundManager::PlayUISound(UISoundID::BtnBack);
  ::Show(rootGo, false);
  onClose();
  constexpr GuideStartType kHelpTipsClose{32};
  if (curHelperDialogId > 0) Store()->TriggerGuideEvent(kHelpTipsClose, std::to_string(curHelperDialogId));
}

void SystemHelperDialog::Fields(FieldList& f) {
  f("rootGo", rootGo)("lbTitle", lbTitle)("btnClose", btnClose)("closeMask", closeMask)("pageGrid", pageGrid);
  f("pageTween", pageTween)("pageItem", pageItem)("pagePointGrid", pagePointGrid)("pagePointItem", pagePointItem);
  f("btnLast", btnLast)("btnNext", btnNext)("hasOwnButtons", hasOwnButtons, Optional);
}
