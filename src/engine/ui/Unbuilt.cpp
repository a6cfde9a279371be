// Bodies until the widgets are written.
#include "engine/input/Input.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Button.h"
#include "engine/ui/DragDropItem.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Grid.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Joystick.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Tweening.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"

// A function may have only one definition in the program, so a real body and the line here cannot
// stand side by side: whoever adds the one has to take out the other in the same change.
bool Input::GetKey(int32 key) { NOT_BUILT; }
bool Input::GetKeyDown(int32 key) { NOT_BUILT; }
bool Input::GetKeyUp(int32 key) { NOT_BUILT; }
// The name is a view and owns no characters. Code that needs it after the call has to copy it into
// a string.
bool Input::GetButton(std::string_view name) { NOT_BUILT; }
bool Input::GetButtonDown(std::string_view name) { NOT_BUILT; }
bool Input::GetButtonUp(std::string_view name) { NOT_BUILT; }
float Input::GetAxis(std::string_view name) { NOT_BUILT; }
Vector2 Input::MousePosition() { NOT_BUILT; }
// The result is a reference, so the list behind it must outlive the call; a local vector would be
// gone before the caller reads it.
const std::vector<Touch>& Input::Touches() { NOT_BUILT; }
void Input::SetKey(int32 key, bool held) { NOT_BUILT; }
void Input::SetAxis(std::string_view name, float value) { NOT_BUILT; }
void Input::SetMousePosition(Vector2 pixels) { NOT_BUILT; }
void Input::SetTouch(int32 fingerId, Vector2 pixels) { NOT_BUILT; }
void Input::EndTouch(int32 fingerId, bool canceled) { NOT_BUILT; }
void Input::Advance() { NOT_BUILT; }
const Atlas::Entry* Atlas::Find(std::string_view name) const { NOT_BUILT; }
std::string Atlas::RandomStartingWith(std::string_view prefix) const { NOT_BUILT; }
void Button::Fields(FieldList& f) { NOT_BUILT; }
void DragDropItem::Start() { NOT_BUILT; }
void DragDropItem::OnDragStart() { NOT_BUILT; }
void DragDropItem::OnDrag(Vector2 delta) { NOT_BUILT; }
void DragDropItem::OnDragEnd() { NOT_BUILT; }
void DragDropItem::OnDragDropStart() { NOT_BUILT; }
void DragDropItem::OnDragDropMove(Vector2 delta) { NOT_BUILT; }
void DragDropItem::OnDragDropRelease(Handle<SceneObject> surface) { NOT_BUILT; }
Handle<Camera> EventCamera::GetCamera() const { NOT_BUILT; }
Handle<Camera> EventCamera::Main() { NOT_BUILT; }
const PointerTouch& EventCamera::CurrentTouch() { NOT_BUILT; }
Handle<SceneObject> EventCamera::HoveredObject() { NOT_BUILT; }
Handle<SceneObject> EventCamera::SelectedObject() { NOT_BUILT; }
void EventCamera::SetSelectedObject(Handle<SceneObject> object) { NOT_BUILT; }
Vector2 EventCamera::LastEventPosition() { NOT_BUILT; }
Handle<SceneObject> EventCamera::Pick(Vector2 screenPoint) { NOT_BUILT; }
// Callers get the event itself and not a copy, so that handlers added through the result stay.
// This needs one lasting object behind all calls, as UIRoot has in its Global record.
Event<>& EventCamera::BeforeClick() { NOT_BUILT; }
Event<>& EventCamera::BeforePress() { NOT_BUILT; }
void EventCamera::Click(Handle<SceneObject> object) { NOT_BUILT; }
void EventCamera::Press(Handle<SceneObject> object, bool pressed) { NOT_BUILT; }
void EventCamera::OnEnable() { NOT_BUILT; }
void EventCamera::OnDisable() { NOT_BUILT; }
void EventCamera::Fields(FieldList& f) { NOT_BUILT; }
void EventCamera::Advance() { NOT_BUILT; }
Handle<EventListener> EventListener::Of(Handle<SceneObject> object) { NOT_BUILT; }
// Definitions outside a class cannot repeat static, virtual or override. Whether a call needs an
// object, or may end in a subclass, can be read only from the class declaration.
void Arranger::Reposition() { NOT_BUILT; }
void Arranger::RepositionLater() { NOT_BUILT; }
std::vector<Handle<SceneObject>> Arranger::GetChildList() const { NOT_BUILT; }
void Arranger::OnEnable() { NOT_BUILT; }
void Arranger::Fields(FieldList& f) { NOT_BUILT; }
void Grid::Fields(FieldList& f) { NOT_BUILT; }
void Grid::Place(const std::vector<Handle<SceneObject>>& children) { NOT_BUILT; }
// The method is const and returns nothing, yet takes the list by plain reference: an order can
// reach the caller only through that list. Place, in contrast, gets its list as const and cannot
// reorder it.
void Grid::SortChildren(std::vector<Handle<SceneObject>>& children) const { NOT_BUILT; }
void Table::Fields(FieldList& f) { NOT_BUILT; }
void Table::Place(const std::vector<Handle<SceneObject>>& children) { NOT_BUILT; }
void InputField::SetValue(const std::string& text) { NOT_BUILT; }
bool InputField::IsSelected() const { NOT_BUILT; }
void InputField::SetSelected(bool selected) { NOT_BUILT; }
void InputField::UpdateLabel() { NOT_BUILT; }
void InputField::Start() { NOT_BUILT; }
void InputField::OnSelect(bool selected) { NOT_BUILT; }
void InputField::Fields(FieldList& f) { NOT_BUILT; }
Event<const JoystickMove&>& Joystick::OnMove() { NOT_BUILT; }
Event<const JoystickMove&>& Joystick::OnMoveEnd() { NOT_BUILT; }
void Joystick::Reset() { NOT_BUILT; }
void Joystick::Simulate(Vector2 axis) { NOT_BUILT; }
void Joystick::Release() { NOT_BUILT; }
void Joystick::Update() { NOT_BUILT; }
void Joystick::OnDisable() { NOT_BUILT; }
void Joystick::Fields(FieldList& f) { NOT_BUILT; }
void Joystick::ReadTouches() { NOT_BUILT; }
void Label::SetText(std::string text) { NOT_BUILT; }
void Label::SetFontSize(int32 size) { NOT_BUILT; }
void Label::SetSpacingX(int32 spacing) { NOT_BUILT; }
void Label::SetSpacingY(int32 spacing) { NOT_BUILT; }
void Label::SetOverflow(Overflow overflow) { NOT_BUILT; }
void Label::SetWidth(int32 width) { NOT_BUILT; }
void Label::SetHeight(int32 height) { NOT_BUILT; }
Vector2 Label::PrintedSize() const { NOT_BUILT; }
std::string Label::FittingText(std::string text) const { NOT_BUILT; }
// A char32_t holds a whole character, while the strings of the label are made of bytes. A caller
// that walks through such a string has to decode it first and not pass single bytes.
float Label::Advance(char32_t character, int32 fontSize) { NOT_BUILT; }
std::string Label::StripMarkup(std::string_view text) { NOT_BUILT; }
void Label::Fields(FieldList& f) { NOT_BUILT; }
void Label::Measure() { NOT_BUILT; }
Vector4 Panel::FinalClipRegion() const { NOT_BUILT; }
Vector2 Panel::ViewSize() const { NOT_BUILT; }
bool Panel::IsInClip(const Widget& widget) const { NOT_BUILT; }
bool Panel::ConstrainTargetToBounds(Handle<SceneObject> target) { NOT_BUILT; }
void Panel::Awake() { NOT_BUILT; }
void Panel::OnEnable() { NOT_BUILT; }
void Panel::OnDisable() { NOT_BUILT; }
void Panel::Fields(FieldList& f) { NOT_BUILT; }
void Panel::ReportMove() { NOT_BUILT; }
void PopupList::Clear() { NOT_BUILT; }
void PopupList::SetValue(const std::string& text) { NOT_BUILT; }
Boxed PopupList::Data() const { NOT_BUILT; }
Handle<Panel> ScrollView::GetPanel() const { NOT_BUILT; }
Bounds ScrollView::GetBounds() const { NOT_BUILT; }
void ScrollView::ResetPosition() { NOT_BUILT; }
void ScrollView::SetDragAmount(float x, float y) { NOT_BUILT; }
void ScrollView::Scroll(float amount) { NOT_BUILT; }
void ScrollView::MoveRelative(Vector3 by) { NOT_BUILT; }
void ScrollView::UpdatePosition() { NOT_BUILT; }
void ScrollView::UpdateScrollBars(bool recalculateBounds) { NOT_BUILT; }
bool ScrollView::RestrictWithinBounds() { NOT_BUILT; }
void ScrollView::Press(bool pressed) { NOT_BUILT; }
void ScrollView::Drag(Vector2 delta) { NOT_BUILT; }
void ScrollView::Start() { NOT_BUILT; }
void ScrollView::Fields(FieldList& f) { NOT_BUILT; }
Vector2 ScrollView::Excess() const { NOT_BUILT; }
void ScrollView::OnBarChange() { NOT_BUILT; }
Handle<ScrollView> DragScroll::GetView() const { NOT_BUILT; }
void DragScroll::OnPress(bool pressed) { NOT_BUILT; }
void DragScroll::OnDrag(Vector2 delta) { NOT_BUILT; }
void CenterOnChild::CenterOn(Handle<SceneObject> child) { NOT_BUILT; }
void CenterOnChild::Recenter() { NOT_BUILT; }
void CenterOnChild::OnEnable() { NOT_BUILT; }
void CenterOnChild::OnDisable() { NOT_BUILT; }
void CenterOnChild::OnDragFinished() { NOT_BUILT; }
Handle<SpringMove> SpringMove::Begin(Handle<SceneObject> object, Vector3 target, float strength) { NOT_BUILT; }
void SpringMove::Update() { NOT_BUILT; }
void WrapList::WrapContent() { NOT_BUILT; }
void WrapList::SortBasedOnScrollMovement() { NOT_BUILT; }
void WrapList::Start() { NOT_BUILT; }
void WrapList::Fields(FieldList& f) { NOT_BUILT; }
void WrapList::Fill(size_t row) { NOT_BUILT; }
void Slider::SetValue(float value) { NOT_BUILT; }
void Slider::Start() { NOT_BUILT; }
void Slider::OnPress(bool pressed) { NOT_BUILT; }
void Slider::OnDrag(Vector2 delta) { NOT_BUILT; }
void Slider::Fields(FieldList& f) { NOT_BUILT; }
void Slider::Show() { NOT_BUILT; }
void Sprite::MakePixelPerfect() { NOT_BUILT; }
void Sprite::Fields(FieldList& f) { NOT_BUILT; }
Handle<Sprite> SpriteAnimation::GetSprite() const { NOT_BUILT; }
void TextureWidget::MakePixelPerfect() { NOT_BUILT; }
void TextureWidget::Fields(FieldList& f) { NOT_BUILT; }
void Sprite2D::Fields(FieldList& f) { NOT_BUILT; }
void Toggle::SetValue(bool on) { NOT_BUILT; }
Handle<Toggle> Toggle::ActiveOf(int32 group) { NOT_BUILT; }
void Toggle::Awake() { NOT_BUILT; }
void Toggle::OnEnable() { NOT_BUILT; }
void Toggle::OnDisable() { NOT_BUILT; }
void Toggle::OnClick() { NOT_BUILT; }
void Toggle::Fields(FieldList& f) { NOT_BUILT; }
void Toggle::Put(bool on) { NOT_BUILT; }
void Tween::Play(bool forward) { NOT_BUILT; }
void Tween::Toggle() { NOT_BUILT; }
void Tween::ResetToBeginning() { NOT_BUILT; }
void Tween::Restart() { NOT_BUILT; }
void Tween::Sample(float progress) { NOT_BUILT; }
void Tween::Start() { NOT_BUILT; }
void Tween::Update() { NOT_BUILT; }
void Tween::OnDisable() { NOT_BUILT; }
void Tween::Fields(FieldList& f) { NOT_BUILT; }
bool Tween::Advance(float seconds) { NOT_BUILT; }
Handle<PositionTween> PositionTween::Begin(Handle<SceneObject> object, float seconds, Vector3 to) { NOT_BUILT; }
void PositionTween::Fields(FieldList& f) { NOT_BUILT; }
void PositionTween::Apply(float share) { NOT_BUILT; }
Handle<RotationTween> RotationTween::Begin(Handle<SceneObject> object, float seconds, Vector3 to) { NOT_BUILT; }
void RotationTween::Fields(FieldList& f) { NOT_BUILT; }
void RotationTween::Apply(float share) { NOT_BUILT; }
Handle<ScaleTween> ScaleTween::Begin(Handle<SceneObject> object, float seconds, Vector3 to) { NOT_BUILT; }
void ScaleTween::Fields(FieldList& f) { NOT_BUILT; }
void ScaleTween::Apply(float share) { NOT_BUILT; }
Handle<AlphaTween> AlphaTween::Begin(Handle<SceneObject> object, float seconds, float to) { NOT_BUILT; }
void AlphaTween::Fields(FieldList& f) { NOT_BUILT; }
void AlphaTween::Apply(float share) { NOT_BUILT; }
Handle<ColorTween> ColorTween::Begin(Handle<SceneObject> object, float seconds, Color to) { NOT_BUILT; }
void ColorTween::Fields(FieldList& f) { NOT_BUILT; }
void ColorTween::Apply(float share) { NOT_BUILT; }
Handle<FillTween> FillTween::Begin(Handle<SceneObject> object, float seconds, float to) { NOT_BUILT; }
void FillTween::Fields(FieldList& f) { NOT_BUILT; }
void FillTween::Apply(float share) { NOT_BUILT; }
// The target is a whole number here, as a widget's width is an int32; a fraction given by the
// caller is cut off before the call.
Handle<WidthTween> WidthTween::Begin(Handle<SceneObject> object, float seconds, int32 to) { NOT_BUILT; }
void WidthTween::Fields(FieldList& f) { NOT_BUILT; }
void WidthTween::Apply(float share) { NOT_BUILT; }
void TransformTween::Fields(FieldList& f) { NOT_BUILT; }
void TransformTween::Apply(float share) { NOT_BUILT; }
void FieldOfViewTween::Fields(FieldList& f) { NOT_BUILT; }
void FieldOfViewTween::Apply(float share) { NOT_BUILT; }
void TweenPlayer::Play(bool forward) { NOT_BUILT; }
void TweenPlayer::Fields(FieldList& f) { NOT_BUILT; }
void TweenPlayer::OnTweenFinished() { NOT_BUILT; }
Shared<Motion> Tweening::Move(Target object, Vector3 to, float seconds) { NOT_BUILT; }
Shared<Motion> Tweening::MoveLocal(Target object, Vector3 to, float seconds) { NOT_BUILT; }
Shared<Motion> Tweening::MoveLocalX(Target object, float to, float seconds) { NOT_BUILT; }
Shared<Motion> Tweening::MoveLocalY(Target object, float to, float seconds) { NOT_BUILT; }
// The points come by value, so later changes to the caller's list do not reach the motion. A
// caller that no longer needs its list can move it in and save the copy.
Shared<Motion> Tweening::MoveAlong(Target object, std::vector<Vector3> points, float seconds) { NOT_BUILT; }
Shared<Motion> Tweening::RotateLocal(Target object, Vector3 angles, float seconds) { NOT_BUILT; }
Shared<Motion> Tweening::RotateLocalWhole(Target object, Vector3 angles, float seconds) { NOT_BUILT; }
Shared<Motion> Tweening::Scale(Target object, Vector3 to, float seconds) { NOT_BUILT; }
Shared<Motion> Tweening::ScaleY(Target object, float to, float seconds) { NOT_BUILT; }
Shared<Motion> Tweening::Value(float from, float to, float seconds, Action<float> onStep) { NOT_BUILT; }
// Whole numbers given to Value would turn into floats without an error, so a caller whose step
// function wants an int32 has to name this one.
Shared<Motion> Tweening::Whole(int32 from, int32 to, float seconds, Action<int32> onStep) { NOT_BUILT; }
// Shares its name with the function that runs from one float to another; the first argument, a
// material or a number, picks between them.
Shared<Motion> Tweening::Value(Handle<Material> material, const std::string& property, float to, float seconds) {
  NOT_BUILT;
}
Shared<Motion> Tweening::Tint(Handle<Material> material, const std::string& property, Color to, float seconds) {
  NOT_BUILT;
}
void Tweening::StopAll() { NOT_BUILT; }
void Tweening::Advance() { NOT_BUILT; }
// Both functions are held by value, but what they capture by reference or pointer is not kept
// alive by that. It has to last as long as they may still be called.
Shared<Motion> Tweening::Run(Handle<Object> target, float seconds, std::function<void()> begin,
                             std::function<void(float)> apply) {
  NOT_BUILT;
}
float UIRoot::UnitsHigh() const { NOT_BUILT; }
float UIRoot::UnitsPerPixel() const { NOT_BUILT; }
Event<>& UIRoot::OnScreenResize() { NOT_BUILT; }
void UIRoot::Fit() { NOT_BUILT; }
void UIRoot::Awake() { NOT_BUILT; }
void UIRoot::Update() { NOT_BUILT; }
void UIRoot::Fields(FieldList& f) { NOT_BUILT; }
void Widget::SetWidth(int32 width) { NOT_BUILT; }
void Widget::SetHeight(int32 height) { NOT_BUILT; }
void Widget::SetAnchor(Handle<SceneObject> target, int32 left, int32 bottom, int32 right, int32 top) { NOT_BUILT; }
void Widget::UpdateAnchors() { NOT_BUILT; }
Rect Widget::LocalRect() const { NOT_BUILT; }
Handle<Panel> Widget::GetPanel() const { NOT_BUILT; }
float Widget::FinalAlpha() const { NOT_BUILT; }
bool Widget::IsVisible() const { NOT_BUILT; }
void Widget::Awake() { NOT_BUILT; }
void Widget::OnEnable() { NOT_BUILT; }
void Widget::Start() { NOT_BUILT; }
void Widget::OnDisable() { NOT_BUILT; }
void Widget::Fields(FieldList& f) { NOT_BUILT; }
void Widget::FitCollider() { NOT_BUILT; }
bool Widget::IsAnchored() const { NOT_BUILT; }
