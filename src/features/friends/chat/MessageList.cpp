/*
 * Stacks the rows of a chat, scrolls to the newest, fits bubbles to their text and moves the
 * selection glow. Add makes a row and has the grid place it; the grid's onReposition leads to
 * MakeRoom, which sums up what long texts need in beyondCells_, and SetGridPos scrolls by that
 * sum. Hence repositioning comes before scrolling.
 */
#include "features/friends/chat/MessageList.h"

#include "engine/ui/Widgets.h"
#include "features/friends/chat/ConverseItem.h"
#include "net/NetDataMgr.h"
#include "net/records/Chat.h"
#include "ui/SmallWords.h"

void MessageList::Fields(FieldList& f) {
  f("gridMessageList", gridMessageList)("scMessageList", scMessageList)("scPanel", scPanel);
  f("lbSilence", lbSilence, Optional);
}

void MessageList::Init() {
  originalOffset = scPanel->clipOffset;
  FitPanel();
  gridMessageList->onReposition.Add(Action<>(gridMessageList, [this] { MakeRoom(); }));
}

void MessageList::FitPanel() {
  originalPos = scPanel->object->localPosition;
  gridMessageList->object->localPosition.y = (scPanel->ViewSize().y - gridMessageList->cellHeight) / 2;
  SetGridPos();
}

// What a long text needs beyond its cell pushes those below it down.
void MessageList::MakeRoom() {
  constexpr float kGap = 8;
  // Starts from zero each time, because the grid has just put the rows back on their cells. The
  // shifts below are relative and would add up if this ran twice without that.
  beyondCells_ = 0;
  for (auto& line : gridMessageList->GetChildList()) {
    line->localPosition.y -= beyondCells_;
    auto& text = *line->Get<ConverseItem>()->ChatContext;
    // How far the text reaches below the row's middle, plus the gap. In a cell of 80, a text 100
    // high at y = 10 gives 98; that is 58 more than the half cell of 40, so later rows move down
    // by 58.
    const float height = static_cast<float>(text.Height()) - text.object->localPosition.y + kGap;
    beyondCells_ += std::max(height - gridMessageList->cellHeight / 2, 0.0f);
  }
}

void MessageList::Clear() {
  TransformExtension::DestroyAllChild(gridMessageList->object);
  msgCount = 0;
  Show(lbSilence, true);
  SetGridPos();
}

void MessageList::Add(Shared<ChatMessage> message, Handle<ConverseItem> copyFrom) {
  // Measured before the new row changes anything. With cells of 80 and end_ at 400, a panel at 350
  // is reading older lines and one at 370 is not. The player's own line scrolls down in either
  // case.
  const bool readsOlder = scPanel->object->localPosition.y < end_ - gridMessageList->cellHeight / 2;
  AddChild(gridMessageList->object, copyFrom)->Init(message);
  gridMessageList->Reposition();
  msgCount++;
  Show(lbSilence, false);
  if (!readsOlder || message->fromRoleId == Store()->roleId) SetGridPos();
}

void MessageList::SetGridPos() {
  const float content = gridMessageList->cellHeight * static_cast<float>(msgCount) + beyondCells_;
  // Content of 858 in a view of 600 leaves 258. The panel rises by that much and its clip offset
  // drops by the same, so the window stays in place while the lines move. Content that fits gives
  // 0.
  const float beyond = std::max(content - scMessageList->GetPanel()->ViewSize().y, 0.0f);
  scPanel->clipOffset = originalOffset - Vector2{0, beyond};
  scPanel->object->localPosition = originalPos + Vector3{0, beyond, 0};
  end_ = originalPos.y + beyond;
}

void FitBubble(Handle<Label> label, int32 maxWidth, Alignment& original, Action<> setText) {
  if (maxWidth < 1) return setText();
  // Remembered before wrapping sets the label to Left, so that a later short text in the same
  // label gets its own alignment back.
  if (original == Alignment::Automatic) original = label->alignment;
  // The label must grow freely while the text is set, or Width would not tell the text's natural
  // width. With a maximum of 300, a text of 220 stays on its line and one of 420 wraps at 300.
  label->SetOverflow(Overflow::ResizeFreely);
  label->alignment = original;
  setText();
  if (label->Width() <= maxWidth) return;
  label->SetOverflow(Overflow::ResizeHeight);
  label->alignment = Alignment::Left;
  label->SetWidth(maxWidth);
}

// ---- The mark

void SelectionMark::Load() {
  // One load at a time: choices made meanwhile only change chosen_, and the effect goes to the
  // last of them when it arrives.
  if (std::exchange(isLoading_, true)) return;
  auto take = [this](Handle<SceneObject> effect) {
    isLoading_ = false;
    goEffSelect = effect;
    Show(effect, false);
    if (chosen_) MoveTo(chosen_);
  };
  AttachAsset("arts/effect/$2d_prefeb/$Common/addresslist_checked_eff.prefab", object, {this, take});
}

void SelectionMark::MoveTo(Handle<SceneObject> chosen) {
  chosen_ = chosen;
  if (!goEffSelect) return Load();  // it has gone with a row
  goEffSelect->SetParent(chosen, false);
  goEffSelect->ResetLocalPose();
  Show(goEffSelect, true);
}
