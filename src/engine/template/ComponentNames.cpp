/*
 * Keeps one table from class name to component type, which all functions here share. It starts
 * empty: the first Find enters the engine's classes, and later ones only read. AddWithFields looks
 * a name up before it adds it and then follows the component types that its fields refer to, so
 * one call can bring in a whole family.
 */
#include "engine/template/ComponentNames.h"

#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/animation/FootGrounder.h"
#include "engine/animation/FullBodySolver.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/animation/SpringBone.h"
#include "engine/audio/AudioEmitter.h"
#include "engine/audio/AudioSource.h"
#include "engine/nav/NavMeshAgent.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/BladeSweep.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/PostProcessing.h"
#include "engine/render/SceneEffects.h"
#include "engine/render/Solid.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/timeline/VirtualCamera.h"
#include "engine/ui/PageHead.h"
#include "engine/ui/TextStrip.h"
#include "engine/ui/Widgets.h"
#include "engine/video/VideoPlayer.h"

namespace {
std::unordered_map<std::string_view, const ComponentType*>& Known() {
  // Made on first use, so it exists even for calls that come while other static objects are still
  // being set up. The keys are views of type.name, so that text must live as long as the table.
  static std::unordered_map<std::string_view, const ComponentType*> known;
  return known;
}
}  // namespace

// A second type of the same name replaces the first.
void ComponentNames::Add(const ComponentType& type) { Known()[type.name] = &type; }

void ComponentNames::AddWithFields(const ComponentType& type) {
  if (Find(type.name)) return;
  // Entered before its fields are followed, so two classes that refer to each other end at the
  // Find above.
  Add(type);
  if (!type.make) return;
  // Fields can only be read from an instance; a type without make is known by its name alone.
  std::unique_ptr<Component> sample(type.make());
  for (auto& field : FieldsOf(*sample)) {
    // For a list, the type of its items counts.
    auto& wanted = field.type.kind == FieldType::List ? *field.type.item : field.type;
    if (wanted.component) AddWithFields(*wanted.component());
  }
}

const ComponentType* ComponentNames::Find(std::string_view name) {
  static bool hasOwn = false;
  if (!std::exchange(hasOwn, true)) {
    Add<BoxCollider, SphereCollider, CapsuleCollider, MeshCollider, PolygonCollider>();
    Add<CharacterController, RigidBody, NavMeshAgent>();
    Add<Animation, Animator, FootGrounder, FullBodySolver, SkeletonAnimation, SpringBone>();
    Add<AudioEmitter, AudioListener, AudioSource, VideoPlayer, TimelineDirector, VirtualCamera, VirtualCameraBrain>();
    Add<Camera, Light, ParticleSystem, ParticleSystemRenderer, PostProcessVolume, PostProcessLayer>();
    Add<MeshFilter, MeshRenderer, SkinnedMeshRenderer, SpriteRenderer, LineRenderer, TrailRenderer, Solid>();
    Add<BladeSweep, PageHead, TextStrip>();
    Add<VolumetricFog, HeightFog, ReflectionProbe, WaterReflection, ShadowProjector, Rope>();
    Add<UIRoot, HUDRoot, EventCamera, EventListener, Joystick, Panel, Widget, Sprite, Sprite2D, SpriteAnimation>();
    Add<TextureWidget, Label, TextMesh, Atlas, Button, PressScale, Toggle, InputField, Slider, ScrollBar, PopupList>();
    Add<Grid, TableLayout, ScrollView, DragScroll, SpringMove, CenterOnChild, WrapList, DropContainer, DragDropItem>();
    Add<PositionTween, RotationTween, ScaleTween, AlphaTween, ColorTween, FillTween, WidthTween, TransformTween>();
    Add<FieldOfViewTween, TweenPlayer>();
  }
  auto found = Known().find(name);
  return found == Known().end() ? nullptr : found->second;
}
