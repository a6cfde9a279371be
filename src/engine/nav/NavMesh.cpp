/*
 * Turns the solid triangles of the level into a Recast and Detour mesh and finds ways across it.
 * Level sums up the bodies; when the sum changes it drops the old mesh, copies the triangles out
 * of the physics world and lets Build work on a thread of its own, whose result comes back through
 * a future. OfLevel waits for that future, OfLevelInTime only asks whether it is ready. Follow has
 * to come before Take. Build gets nothing but copied corners, so the physics world is read by the
 * calling thread alone.
 */
#include "engine/nav/NavMesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

#include <chrono>
#include <cstring>
#include <future>
#include <thread>
#include <utility>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Others.h"
#include "lang/Statics.h"

namespace {

// The size of those who walk, the highest step they take, and the steepest slope in degrees.
constexpr float kRadius = 0.4f, kHeight = 1.8f, kStep = 0.5f, kSlope = 50;
constexpr float kCell = 0.2f;
// At 0.2 a cell, sides up to 240 units keep kCell; a side of 480 gets cells of 0.4.
constexpr float kMostCells = 1200;  // along a side; larger levels get larger cells

// Triangles share no corners here. Floors have to go in first, since Build tells them from the
// rest only by their count.
struct Soup {
  std::vector<float> corners;  // nine numbers a triangle

  void Add(Vector3 a, Vector3 b, Vector3 c) {
    for (Vector3 v : {a, b, c}) corners.insert(corners.end(), {v.x, v.y, v.z});
  }
  void Add(const Shape& shape) {
    if (shape.kind == Shape::Capsule)  // a trunk, a post, a barrel
      return Add(Shape::MakeBox((shape.low + shape.high) / 2, Quaternion::identity, (shape.high - shape.low) / 2));
    for (auto& triangle : shape.triangles) Add(triangle[0], triangle[1], triangle[2]);
    if (shape.kind != Shape::Box) return;
    for (int side = 0; side < 3; side++) {
      Vector3 out = shape.axes[side] * (&shape.half.x)[side];
      Vector3 u = shape.axes[(side + 1) % 3] * (&shape.half.x)[(side + 1) % 3];
      Vector3 v = shape.axes[(side + 2) % 3] * (&shape.half.x)[(side + 2) % 3];
      // Recast takes the side a triangle faces from the order of its corners, so u x v must point
      // outwards. Mirrored sizes or axes would turn it round.
      if (Vector3::Dot(Vector3::Cross(u, v), out) < 0) std::swap(u, v);
      for (Vector3 middle : {shape.center + out, shape.center - out}) {
        Add(middle - u - v, middle + u - v, middle + u + v);
        Add(middle - u - v, middle + u + v, middle - u + v);
        // The opposite face looks the other way. Without this, a top that comes second would face
        // down and not count as floor.
        std::swap(u, v);
      }
    }
  }
};

// Gives objects back through the library's own free function, since they come from its allocators
// and not from new.
template <class T, void (*Free)(T*)>
struct Freed {
  void operator()(T* value) const { Free(value); }
};
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, Freed<T, Free>>;

}  // namespace

// The query points into the mesh. It is declared after it, so that it is destroyed first.
struct NavMesh::Data {
  Owned<dtNavMesh, dtFreeNavMesh> mesh{dtAllocNavMesh()};
  Owned<dtNavMeshQuery, dtFreeNavMeshQuery> query{dtAllocNavMeshQuery()};
};

NavMesh::NavMesh(std::unique_ptr<Data> data) : data_(std::move(data)) {}
NavMesh::~NavMesh() = default;

static int32 Floors() { return Layers::Mask(Layers::Find("Floor")); }
static int32 Walls() {
  return Layers::Mask(Layers::Find("Wall")) | Layers::Mask(Layers::Find("AirWall")) |
         Layers::Mask(Layers::Find("CameraDec"));
}

struct NavMesh::Level {
  uint64 signature = 0;  // of all its bodies, in any order
  std::unique_ptr<NavMesh> mesh;
  // Valid from the start of a build until Take fetches the result.
  std::future<std::unique_ptr<Data>> next;

  // Begins to make it anew if bodies have changed.
  void Follow() {
    static const int32 bodies = Floors() | Walls();
    uint64 now = 0;
    PhysicsWorld::ForEach(bodies, [&](const Collider& collider, const Shape&) {
      if (collider.isTrigger) return;
      // Mixed before it is added: plain sums would take revisions 3 and 6 for 4 and 5. The added 1
      // keeps revision 0 from counting as nothing.
      uint64 mixed = (collider.Revision() + uint64{1}) * 0x9E3779B97F4A7C15u;
      now += (mixed ^ mixed >> 32) * 0xD6E8FEB86659FD93u;
    });
    // A level without bodies sums to 0, the starting value, so nothing is built and the mesh stays
    // null.
    if (std::exchange(signature, now) == now) return;
    // Gone before the new one is ready, so a pointer from an earlier call must not be kept across
    // the next.
    mesh = nullptr;
    Soup soup;
    auto add = [&](const Collider& collider, const Shape& shape) {
      if (!collider.isTrigger) soup.Add(shape);
    };
    PhysicsWorld::ForEach(Floors(), add);
    // Nine numbers a triangle: a single box as floor gives 12 triangles from 108 numbers.
    const size_t floorTriangles = soup.corners.size() / 9;
    PhysicsWorld::ForEach(Walls(), add);
    std::packaged_task<std::unique_ptr<Data>()> build([corners = std::move(soup.corners), floorTriangles] {
      return floorTriangles ? Build(corners, floorTriangles) : nullptr;
    });
    // The future of a packaged_task doesn't block when it is dropped, unlike one from std::async.
    next = build.get_future();  // nobody waits for the one before
    std::thread([build = std::move(build), work = std::make_unique<Others::Work>()]() mutable { build(); }).detach();
  }
  // get() waits for the build and leaves the future invalid, so later calls return the mesh kept
  // here. A failed build leaves it null.
  NavMesh* Take() {
    if (next.valid())
      if (auto data = next.get()) mesh.reset(new NavMesh(std::move(data)));
    return mesh.get();
  }
};

NavMesh* NavMesh::OfLevel() {
  auto& level = Global<Level>();
  level.Follow();
  return level.Take();
}

// Asks before Follow, which would otherwise replace a build that still runs. Changes made
// meanwhile are noticed by the first call after it ends; Follow then drops the outdated result and
// begins again.
NavMesh* NavMesh::OfLevelInTime() {
  auto& level = Global<Level>();
  auto isAtWork = [&] {
    return level.next.valid() && level.next.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
  };
  if (isAtWork()) return nullptr;  // one at a time, however often bodies change
  level.Follow();
  return isAtWork() ? nullptr : level.Take();
}

// Runs on the building thread and touches only its arguments. Triangles become a grid of spans,
// then regions, outlines, polygons and at last Detour's data; null as soon as a step fails.
std::unique_ptr<NavMesh::Data> NavMesh::Build(const std::vector<float>& corners, size_t floorTriangles) {
  int count = static_cast<int>(corners.size() / 3);
  rcContext context(false);
  rcConfig config{};
  rcCalcBounds(corners.data(), count, config.bmin, config.bmax);
  float longest = std::fmax(config.bmax[0] - config.bmin[0], config.bmax[2] - config.bmin[2]);
  config.cs = std::fmax(kCell, longest / kMostCells);
  config.ch = kCell / 2;
  config.walkableSlopeAngle = kSlope;
  // Counted in cells and rounded to the careful side: height 1.8 / 0.1 gives 18, climb 0.5 / 0.1
  // gives 5, radius 0.4 / 0.2 gives 2.
  config.walkableHeight = static_cast<int>(std::ceil(kHeight / config.ch));
  config.walkableClimb = static_cast<int>(kStep / config.ch);
  config.walkableRadius = static_cast<int>(std::ceil(kRadius / config.cs));
  rcCalcGridSize(config.bmin, config.bmax, config.cs, &config.width, &config.height);

  // Only floors can be walked on; the rest is in the way.
  std::vector<int> indices(static_cast<size_t>(count));
  for (int i = 0; i < count; i++) indices[static_cast<size_t>(i)] = i;
  // Starts as zeros, which Recast reads as not walkable. Only the first floorTriangles are marked
  // below, so walls keep it.
  std::vector<unsigned char> areas(static_cast<size_t>(count / 3));
  rcMarkWalkableTriangles(&context, kSlope, corners.data(), count, indices.data(), static_cast<int>(floorTriangles),
                          areas.data());

  Owned<rcHeightfield, rcFreeHeightField> field(rcAllocHeightfield());
  Owned<rcCompactHeightfield, rcFreeCompactHeightfield> compact(rcAllocCompactHeightfield());
  Owned<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
  Owned<rcPolyMesh, rcFreePolyMesh> polygons(rcAllocPolyMesh());
  bool isWhole = rcCreateHeightfield(&context, *field, config.width, config.height, config.bmin, config.bmax, config.cs,
                                     config.ch) &&
                 rcRasterizeTriangles(&context, corners.data(), count, indices.data(), areas.data(), count / 3, *field,
                                      config.walkableClimb);
  if (!isWhole) return nullptr;
  // Both filters must run before the compact field is built from the spans: they take out edges of
  // deep drops and places too low to stand in.
  rcFilterLedgeSpans(&context, config.walkableHeight, config.walkableClimb, *field);
  rcFilterWalkableLowHeightSpans(&context, config.walkableHeight, *field);
  // In cells. At 0.2, islands below 0.32 square units vanish, regions below 16 are merged where
  // possible, and edges are split at 12 units. Six corners are the most that Detour takes.
  constexpr int kSmallestRegion = 8, kMergedRegion = 400, kLongestEdge = 60, kCorners = 6;
  // The area shrinks by the walker's radius before regions are made, so his middle can follow its
  // edges without his body touching walls.
  isWhole = rcBuildCompactHeightfield(&context, config.walkableHeight, config.walkableClimb, *field, *compact) &&
            rcErodeWalkableArea(&context, config.walkableRadius, *compact) &&
            rcBuildDistanceField(&context, *compact) &&
            rcBuildRegions(&context, *compact, 0, kSmallestRegion, kMergedRegion) &&
            rcBuildContours(&context, *compact, 1.3f, kLongestEdge, *contours) &&
            rcBuildPolyMesh(&context, *contours, kCorners, *polygons) && polygons->npolys > 0;
  if (!isWhole) return nullptr;
  // Detour's default filter passes only polygons with some flag set; with zeros FindPath would
  // find none.
  std::fill_n(polygons->flags, polygons->npolys, static_cast<unsigned short>(1));

  dtNavMeshCreateParams params{};
  params.verts = polygons->verts;
  params.vertCount = polygons->nverts;
  params.polys = polygons->polys;
  params.polyAreas = polygons->areas;
  params.polyFlags = polygons->flags;
  params.polyCount = polygons->npolys;
  params.nvp = polygons->nvp;
  // These three are in units, not in cells as in config.
  params.walkableHeight = kHeight;
  params.walkableRadius = kRadius;
  params.walkableClimb = kStep;
  std::memcpy(params.bmin, polygons->bmin, sizeof params.bmin);
  std::memcpy(params.bmax, polygons->bmax, sizeof params.bmax);
  params.cs = config.cs;
  params.ch = config.ch;
  params.buildBvTree = true;
  unsigned char* bytes = nullptr;
  int size = 0;
  if (!dtCreateNavMeshData(&params, &bytes, &size)) return nullptr;
  auto data = std::make_unique<Data>();
  // Once init succeeds the mesh owns the bytes and frees them; if it fails they are still ours.
  if (dtStatusFailed(data->mesh->init(bytes, size, DT_TILE_FREE_DATA))) {
    dtFree(bytes);
    return nullptr;
  }
  constexpr int kMostNodes = 4096;
  return dtStatusFailed(data->query->init(data->mesh.get(), kMostNodes)) ? nullptr : std::move(data);
}

std::vector<Vector3> NavMesh::FindPath(Vector3 from, Vector3 to) const {
  constexpr int kMost = 512;
  constexpr float kReach[3] = {4, 8, 4};  // how far off the mesh either end may lie
  dtQueryFilter filter;
  if (!IsUsable(from) || !IsUsable(to)) return {};
  dtPolyRef first = 0, last = 0, polygons[kMost];
  float start[3], end[3], corners[kMost * 3];
  int polygonCount = 0, cornerCount = 0;
  auto& query = *data_->query;
  query.findNearestPoly(&from.x, kReach, &filter, &first, start);
  query.findNearestPoly(&to.x, kReach, &filter, &last, end);
  // A search that finds no polygon in reach leaves the reference at 0.
  if (!first || !last) return {};
  query.findPath(first, last, start, end, &filter, polygons, &polygonCount, kMost);
  if (!polygonCount) return {};
  // Where the goal can't be reached, the polygons lead as near as possible; the end is then pulled
  // onto the last of them.
  if (polygons[polygonCount - 1] != last) query.closestPointOnPoly(polygons[polygonCount - 1], end, end, nullptr);
  query.findStraightPath(start, end, polygons, polygonCount, corners, nullptr, nullptr, &cornerCount, kMost);
  std::vector<Vector3> path;
  // Skips the start, but keeps a single corner, which comes when start and end coincide: an empty
  // path means that there is no way.
  for (int i = cornerCount > 1; i < cornerCount; i++)
    path.push_back({corners[i * 3], corners[i * 3 + 1], corners[i * 3 + 2]});
  return path;
}
