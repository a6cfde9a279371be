/*
 * Lists where an item can be got and leads the player there. Init stores the item and a callback,
 * then Show builds the rows through UpdateItemInfo. The item's output_mode says what kind of
 * source it has, and output_value holds the ids, separated by semicolons. AddInstance, AddQuest
 * and the shop case each turn an id into a text, a lock state and an action for AddPath, which
 * copies the template row.
 */
#include "features/items/ItemPathComponent.h"

#include "com/com_role.pb.h"
#include "core/common/Widgets.h"
#include "core/ex/Parse.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_instance.pb.h"
#include "data/data_item.pb.h"
#include "data/data_quest.pb.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/AdventureNavigationManager.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/quests/tasks/TaskScreen.h"
#include "features/shop/MallScreen.h"
#include "lang/Console.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void ItemOnePathControl::Fields(FieldList& f) {
  f("btnOpen", btnOpen)("lbOpenText", lbOpenText)("btnClosed", btnClosed)("lbClosedText", lbClosedText);
}
void ItemPathComponent::Fields(FieldList& f) { f("uiGrid", uiGrid)("goOnePath", goOnePath); }

// The :: is needed, since the member Show hides the free function.
void ItemPathComponent::Awake() { ::Show(goOnePath, false); }

void ItemPathComponent::Init(int32 item, bool bShow, Action<> callback) {
  dataId = item;
  enterLevelCallback = std::move(callback);
  // dataId has to be set before this, as both IsExistOutput and the filling of the rows read it.
  Show(bShow && IsExistOutput());
}

bool ItemPathComponent::IsExistOutput() const {
  auto row = DataManager::Instance()->GetItemInfo(dataId);
  if (!row || row->output_mode() == 0) return false;
  const auto sources = Trim(row->output_value());
  // A value of 0 counts as no source, with or without blanks around it.
  return !sources.empty() && sources != "0";
}

void ItemPathComponent::Show(bool isShow) {
  object->SetActive(isShow);
  if (isShow) UpdateItemInfo();
}

void ItemPathComponent::OnClose() {
  enterLevelCallback = nullptr;
  TransformExtension::DestroyAllChild(uiGrid->object);
}

bool ItemPathComponent::IsInstanceLocked(int32 instId) {
  auto row = DataManager::Instance()->GetInstById(instId, -1);
  // An unknown instance counts as open.
  return row && Store()->RoleBaseInfo->level() < row->enter_level();
}

// ---- The ways

void ItemPathComponent::UpdateItemInfo() {
  enum OutputMode { Empty, Level, Shop, Activity };
  TransformExtension::DestroyAllChild(uiGrid->object);
  // Needed here as well, because Show(true) can be called without the check in Init.
  if (!IsExistOutput()) return;
  auto row = DataManager::Instance()->GetItemInfo(dataId);
  // With the mode Level, 12;15 gives rows for the instances 12 and 15.
  for (auto& part : Split(row->output_value(), ';')) {
    const int32 source = Ex::ParseInt(part);
    switch (row->output_mode()) {
      case Level: AddInstance(source); break;
      case Shop: {
        const auto shop = static_cast<Proto::CS::ShopType>(source);
        AddPath(MallScreen::GetMallName(shop), false, [shop] { MallScreen::ShowMallScreen(shop); });
        break;
      }
      case Activity: AddQuest(source); break;
      default:
        // The mode is the same for each part, so one error is enough.
        return Console::Error("An item comes from an unknown kind of source: " + std::to_string(row->output_mode()));
    }
  }
  uiGrid->Reposition();
}

void ItemPathComponent::AddInstance(int32 instId) {
  constexpr int32 kElite = 100;  // chapters above it are the elite ones
  auto row = DataManager::Instance()->GetInstById(instId, -1);
  if (!row) return;
  const int32 chapter = row->chapter_id();
  const std::string name = GetUIText(row->lv_name());
  // Chapter 103 reads as elite chapter 3, chapter 7 as chapter 7.
  const std::string text = chapter > kElite
                               ? GetUIText("【精英】{0}(第{1}章)", {name, std::to_string(chapter % kElite)})
                               : GetUIText("{0}(第{1}章)", {name, std::to_string(chapter)});
  AddPath(text, IsInstanceLocked(instId), [instId] {
    StoryLevelScreen2::ShowChapterFromTask(instId);
    AdventureNavigationManager::Instance()->DoNaviAction(AdventureRaidType::Chapter);
  });
}

void ItemPathComponent::AddQuest(int32 questId) {
  // A quest that isn't found gets no row.
  if (auto quest = DataManager::GetTaskById(questId))
    AddPath(GetUIText(quest->name()), false, [quest] { TaskScreen::OnTaskGo(*quest); });
}

void ItemPathComponent::AddPath(const std::string& text, bool isLocked, Action<> go) {
  auto path = AddChild(uiGrid->object, goOnePath);
  path->lbOpenText->SetText(text);
  path->lbClosedText->SetText(text);
  ::Show(path->btnOpen, !isLocked);
  ::Show(path->btnClosed, isLocked);
  ::Show(path, true);
  BindClick(path->btnOpen, {this, [this, go = std::move(go)] {
                              // The first call may end in OnClose, which clears enterLevelCallback
                              // and destroys the row that owns this closure, so both actions are
                              // copied to locals before either runs.
                              const Action<> leave = enterLevelCallback, start = go;  // closing destroys the rows
                              leave();
                              GameUIRoots::CloseItemTips();
                              start();
                            }});
}
