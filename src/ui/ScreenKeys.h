#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "engine/ui/EventListener.h"
#include "lang/Handle.h"

class SceneObject;
class ScrollView;

// One rule for all screens: Esc closes what lies on top, Enter presses the golden button there, and Space goes on where
// a click anywhere would. Each clicks what the mouse could click just then, so that no screen has to do anything for
// it. While the tutorial leads, Enter follows it. Tab goes from one field of text to the next.
namespace ScreenKeys {

bool Press(int32 key);                    // false: nothing there answers to it
bool IsLed();                             // a step of the tutorial wants its own button, and shows it
bool TapsOn(Handle<SceneObject> button);  // asked at each press: he doesn't mean it, if it pays for luck
bool IsUnread();                          // a dialog has just come up amid a talk, which he may be tapping through

// Before a press and after its click: the button beside a text takes the keys from it, and may have refused it.
void NoteWriter();
void LetWriteOn();
// What he types goes there from now on. Whoever plays by gamepad goes to its button first, which a chosen field would
// keep him from.
void WriteIn(Handle<SceneObject> field);

// For those without a mouse; places are pixels.
bool GoHome();     // from where nothing leads back
bool PressOnly();  // what the page offers besides its way back, if that is a single thing
// Where he begins to choose: at what is golden or pulses, or else in the middle of the page.
std::optional<Vector2> First();
// What can be pressed in that direction from what he has chosen, if he has. Without that he goes on from the pointer,
// or begins on a page where nobody has led it.
std::optional<Vector2> Next(Handle<SceneObject> from, Vector2 way, bool begins = false);
std::optional<Vector2> Beyond(const ScrollView& list);  // the nearest thing behind its last row
Handle<SceneObject> PressableAt(Vector2 place);
Handle<ScrollView> ListFor(Vector2 place);  // that scrolls: the one there, or else the largest beside

}  // namespace ScreenKeys

// ---- What templates say of a button, for who has no mouse. What is golden needs no mark: Enter presses it.

// Esc and a gamepad's B press it. So they do with an ESCBtn, which also keeps all other keys from what lies behind.
class LeadsBack final : public Component {};

// What lies behind a window: a click beside that closes it as Esc does. Questions wait for an answer, and what one
// writes isn't lost by a slip: they go without it.
class Beside final : public Component, public PointerEvents {
 public:
  void OnClick() override;
};

// Enter presses it while he writes beside it: a chat, a search.
class TakesText final : public Component {};

// A search that lists what it finds while he writes: Enter presses nothing beside it.
class FindsAtOnce final : public Component {};

// The end of a fight isn't closed: this leads into the city, and B presses it.
class LeadsHome final : public Component {};

// A field of text that its window is there for: who opens that writes at once.
class ChosenFirst final : public Component {
 public:
  void OnEnable() override;
};

// Golden, but it pays for as much once more: Enter closes instead, and a gamepad presses it only if he has chosen it.
class PaysAgain final : public Component {};

// Golden, and it pays for what chance brings: who taps on with Enter through what he has got doesn't mean it. It takes
// a moment without a press.
class PaysForLuck final : public Component {};

// It costs nothing: Enter presses the first of them, golden or not. Where it stays in sight once he has it, it is
// switched off.
class Claims final : public Component {};

// What lies before it is only to be looked at: Space and a gamepad's A press it all the same.
class GoesOn final : public Component {};

// Beside a body that shows nothing: the cross goes over it. It is switched off while something lies in a bag's cell.
class EmptyCell final : public Component {};
