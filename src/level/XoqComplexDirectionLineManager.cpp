/*
 * Draws lines that show the hero his way through a level. The manager makes one child for each
 * line in its file and fills in its points, and the line turns them into a smooth curve for its
 * renderer. Later messages show, hide or shorten a line by its number, and the start and end of a
 * battle fade all of them.
 */
#include "level/XoqComplexDirectionLineManager.h"

#include "content/ResourceManager.h"
#include "core/TransformExtension.h"
#include "core/ex/Parse.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Time.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"

using namespace XoqGameComplexUtil;

// ---- One line

void XoqComplexDirectionLine::Awake() {
  lineRenderer_ = object->GetOrAdd<LineRenderer>();
  lineRenderer_->startWidth = lineRenderer_->endWidth = 0.16f;
  lineRenderer_->startColor = {1, 0.85f, 0.5f, 0.25f};
  lineRenderer_->endColor = {1, 0.85f, 0.5f, 0.9f};
  ResourceManager::Instance()->LoadResource("arts/effect/3d_prefeb/$directLine/mt_trail_renderer.mat",
                                            ResLoadDelegate(this,
                                                            [this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                                              if (auto material = loaded.As<Material>())
                                                                lineRenderer_->sharedMaterials = {material};
                                                            }),
                                            nullptr, AssetKind::Material);
}

// A smooth line through all points of a way; a closed one if it ends where it began.
static Vector3 Interp(const std::vector<Vector3>& way, float share) {
  // Needs at least two points, or the subtractions here and below would wrap around;
  // SetStartAndEndOrder makes sure of that.
  const size_t last = way.size() - 1;
  const bool isClosed = (way[0] - way[last]).SqrLength() < 1e-10f;
  const float place = share * static_cast<float>(last);
  // With 4 points a share of 0.5 gives place 1.5, halfway from way[1] to way[2]. A share of 1
  // gives place 3, and the limit keeps begin at 2 with u = 1, so way[begin + 1] still exists.
  const size_t begin = std::min(static_cast<size_t>(place), last - 1);
  const float u = place - static_cast<float>(begin);
  const Vector3 b = way[begin], c = way[begin + 1];
  // The curve needs a neighbour on each side. At an open end it is mirrored from the last two
  // points; a closed way takes the one beyond the point it has twice.
  const Vector3 a = begin > 0 ? way[begin - 1] : isClosed ? way[last - 1] : b * 2 - c;
  const Vector3 d = begin + 1 < last ? way[begin + 2] : isClosed ? way[1] : c * 2 - b;
  // A Catmull-Rom curve, which gives b at u = 0 and c at u = 1 and so passes through the points.
  return (b * 2 + (c - a) * u + (a * 2 - b * 5 + c * 4 - d) * (u * u) + (b * 3 - a - c * 3 + d) * (u * u * u)) * 0.5f;
}

void XoqComplexDirectionLine::SetStartAndEndOrder(int32 start, int32 end) {
  constexpr size_t kSegments = 10;  // for each point
  // Both numbers count from 1 and are included: 3 and 5 take points[2] to points[4]. A pair that
  // doesn't fit, such as the 0 and 0 of LoadXML, takes the whole way.
  auto way = points;
  if (start >= 1 && start < end && end <= static_cast<int32>(points.size()))
    way = {points.begin() + start - 1, points.begin() + end};
  auto& drawn = lineRenderer_->positions;
  drawn.clear();
  if (way.size() < 2) return;
  const size_t count = points.size() * kSegments;
  for (size_t i = 1; i <= count; i++) drawn.push_back(Interp(way, static_cast<float>(i) / static_cast<float>(count)));
}

// Separate from the alpha, so fading in doesn't bring back a line that was switched off here.
void XoqComplexDirectionLine::SetLineActive(bool show) { lineRenderer_->SetEnabled(show); }

void XoqComplexDirectionLine::SetAlpha(float alpha) {
  lineRenderer_->PropertyBlock().SetFloat("_Alpha", Maths::Clamp01(alpha));
}

void XoqComplexDirectionLine::Fade(bool show) {
  // Two fades at once would both write the alpha in each frame.
  StopRoutine(fade_);
  fade_ = StartRoutine(FadeInOut(show));
}

Routine XoqComplexDirectionLine::FadeInOut(bool show) {
  constexpr float kTime = 0.33f;  // s
  for (float share = 0; share < 1; share += Time::deltaTime / kTime) {
    SetAlpha(show ? share : 1 - share);
    AWAIT(NextFrame());
  }
  // The loop ends before it sets the last value, so it is set here.
  SetAlpha(show ? 1 : 0);
}

// ---- All of them

void XoqComplexDirectionLineManager::Awake() {
  instance_ = this;
  AddTriggerReciever(object, ConstComplexEvent::LevelGuide);
}

void XoqComplexDirectionLineManager::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "complexDirectionLineManager");
  if (!root) return;
  TransformExtension::DestroyImmediateAllChild(object);
  directionLines_.clear();
  for (auto& node : root.Children()) {
    auto line = SceneObject::Create("New XoqComplexDirectionLine", object)->Add<XoqComplexDirectionLine>();
    for (auto& point : node.Children()) line->points.push_back(Vector3FromString(point.Text()));
    // Comes after the points, which it reads, and relies on Awake having made the renderer.
    line->SetStartAndEndOrder(0, 0);
    directionLines_.push_back(line);
  }
}

void XoqComplexDirectionLineManager::ChangeDirectionLineShow(int32 lineIndex, bool show, int32 start, int32 end) {
  // Lines count from 1 in the order of the file; other numbers are ignored.
  if (lineIndex < 1 || lineIndex > static_cast<int32>(directionLines_.size())) return;
  auto& line = directionLines_[static_cast<size_t>(lineIndex) - 1];
  line->SetLineActive(show);
  if (show) line->SetStartAndEndOrder(start, end);
}

void XoqComplexDirectionLineManager::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  switch (action) {
    case XoqTriggerActionType::Level_ChangeDirectionLine:
      if (args.size() == 4)
        ChangeDirectionLineShow(Ex::ParseInt(args[0]), Ex::ParseInt(args[1]) > 0, Ex::ParseInt(args[2]),
                                Ex::ParseInt(args[3]));
      return;
    case XoqTriggerActionType::LevelBattleStart:
    case XoqTriggerActionType::LevelBattleFinish:
      for (auto& line : directionLines_) line->Fade(action == XoqTriggerActionType::LevelBattleStart);
      return;
    default: return;
  }
}
