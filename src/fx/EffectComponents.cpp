/*
 * Hands the classes of effects, figures, cameras and scenes to ComponentNames in one function, as
 * lists of template arguments. It keeps no state and has no branches, so one call passes on the
 * complete set. The includes belong to the lists: a class can stand there when its header is
 * included above, and a name the compiler doesn't know stops the build instead of failing while a
 * scene loads. One header may bring several of the classes.
 */
#include "fx/EffectComponents.h"

#include "audio/SoundVolumeManager.h"
#include "engine/template/ComponentNames.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/soulcores/SoulCoreFadeInOut.h"
#include "fx/AniSpeedAgent.h"
#include "fx/AnimEffectCtrl.h"
#include "fx/FourAttribute.h"
#include "fx/LightCtrl.h"
#include "fx/avatar/OffHand.h"
#include "fx/avatar/OutfitParts.h"
#include "fx/avatar/WeaponAnimCtrl.h"
#include "fx/avatar/WeaponImprintEffectBase.h"
#include "fx/effects/AroundEffectPrefabCtrl.h"
#include "fx/effects/AutoDestroy.h"
#include "fx/effects/BreakObject.h"
#include "fx/effects/ChangeRenderQueue.h"
#include "fx/effects/CharacterEffects.h"
#include "fx/effects/DelayPlayEffect.h"
#include "fx/effects/DynamicForce.h"
#include "fx/effects/EffectDelayParent.h"
#include "fx/effects/EffectDisappearCtrl.h"
#include "fx/effects/EffectHurt.h"
#include "fx/effects/EffectInstert.h"
#include "fx/effects/EffectLifeTimeCtrl.h"
#include "fx/effects/EffectMovement.h"
#include "fx/effects/EffectPrefabFade.h"
#include "fx/effects/EffectWorldPosition.h"
#include "fx/effects/EffectlocalScale.h"
#include "fx/effects/PlayParticles.h"
#include "fx/effects/WeaponLights.h"
#include "fx/materials/DissolveCtrl.h"
#include "fx/materials/IndicatorBoxColor.h"
#include "fx/particles/PSPlayer.h"
#include "fx/post/ChannelFilter.h"
#include "fx/post/Distortion.h"
#include "fx/post/HideLocalBloom.h"
#include "fx/post/LocalBloom.h"
#include "fx/post/PostProcessValueChange.h"
#include "fx/post/RadialBlur.h"
#include "fx/post/ScenePostProcessing.h"
#include "fx/post/ScenePostProcessingControl.h"
#include "fx/post/ScreenFlashWhite.h"
#include "fx/post/TimedFilters.h"
#include "fx/scene/Ambience.h"
#include "fx/scene/CloudFadeRoundPlayer.h"
#include "fx/scene/Distance.h"
#include "fx/scene/Environment.h"
#include "fx/scene/Fog.h"
#include "fx/scene/FogBox.h"
#include "fx/scene/MainCameraFixResolution.h"
#include "fx/scene/PrefabLightmapData.h"
#include "fx/scene/SceneQualityControl.h"
#include "fx/scene/ShrinkCircle.h"
#include "fx/scene/SpineFadeMask.h"
#include "fx/scene/WaterWall.h"

// A component that templates are to name needs a place in one of these lists. What code attaches
// by itself can do without: AttackSpeedControl comes through GetOrAdd and EffectPrefabCtrl through
// EffectManager::Keep, and neither stands here. The two ways don't exclude each other, as
// EffectLifeTimeCtrl is listed and is also added by EffectManager::AttachEffect. AnimCtrl_Debug is
// absent too; it is a behaviour on an animator's state and not a Component.
void AddEffectComponents() {
  // Effects
  ComponentNames::Add<AroundEffectPrefabCtrl, AutoDestroy, VFXData, BreakObject, ChangeRenderQueue, DelayPlayEffect,
                      DynamicForce, EffectDelayParent, EffectDisappearCtrl, EffectHurt, EffectInstert,
                      EffectLifeTimeCtrl, EffectMovement, EffectPrefabFade, EffectWorldPosition, EffectlocalScale,
                      PlayParticles, PSPlayer, SoundVolumeManager>();
  // Figures and what they carry
  ComponentNames::Add<AniSpeedAgent, AnimEffectCtrl, DissolveCtrl, FashionControl, FourAttribute, FourAttributeMonster,
                      HammerLight, OffHand, Role03FireEffect, ShadowController, BossTailCtrl, TrailRendererEnableCtrl,
                      WeaponAnimCtrl, WeaponImprintEffectCtrl>();
  // Carries on the group of figures in a call of its own. A new class can join either call, since
  // both hand their arguments to the same function; what matters is that its header is included.
  ComponentNames::Add<PartsControl, BlinderAnimCtrl, BodyAnimCtrl, ClothAnimCtrl, HairAnimCtrl, HoseAnimCtrl,
                      RingAnimCtrl, SoulCoreFadeInOut, VeilAnimCtrl>();
  // Cameras
  ComponentNames::Add<ShaderControl::Effect, Distortion, HideLocalBloom, LocalBloom, RadialBlur, RadiaBlurEffect,
                      ScreenFlashWhite, Vistaform_Distortion_ShockWave1, Orbelle_FishEye2_CP,
                      Vistaform_Colors_Adjust_PreFilters2_CP, Vistaform_Gradients_JXSB_CP, MainCameraRecordDepth,
                      DepthCamera, ObstacleTransparentCtrl, SceneRendererQualityManager>();
  // Scenes
  ComponentNames::Add<AudioAmbAutoEnable, AutoEnableAudiosource, BlackHoleEffect, ChangeShaderSet, ChangeSkyBox,
                      ClipRenderTextureFromBottom, CloudFadeRoundPlayer, DelayDestorythemself, FaceToCamera,
                      FogActiveByQuality, FogBoxController, FogDensityClip, FogWallController, FragmentMove,
                      GenerateVolumetrixFog, IndicatorBoxColor, LightCtrl, LODForPeople, PostProcessValueChange,
                      PostprocessingTimeline, PrefabLightmapData, ScaleEffectByDistance, SceneFogChange,
                      ScenePostProcessing, ScenePostProcessingControl, SceneQualityControl, ShrinkLightCircle,
                      SpineFadeMask, WaterWall>();
}
