/*
 * Registers the component types of the story folder with ComponentNames, grouped by what they
 * serve.
 */
#include "story/StoryComponents.h"

#include "engine/template/ComponentNames.h"
#include "story/CameraDetect.h"
#include "story/CameraDragResetPanel.h"
#include "story/Camera_SmoothFollow.h"
#include "story/Camera_Transform.h"
#include "story/MoviePlayerCtrl.h"
#include "story/PlotDialogControl.h"
#include "story/StoryItem.h"
#include "story/TimeLineArea.h"
#include "story/TimeLineBinder.h"
#include "story/TimelineClips.h"
#include "story/movie/MFE_SetCameraEffect.h"

// A new component needs its header included above and its type in one of these lists, since Add
// takes the types themselves as template arguments.
void AddStoryComponents() {
  // StoryItem itself is not listed: it is abstract, so no object of it can be made.
  ComponentNames::Add<StoryDialogItem, StoryPictureItem, StoryButtonItem, BubbleCtrl, StoryDialogCtrl>();
  ComponentNames::Add<CameraDetect, CameraDragResetPanel, Camera_SmoothFollow, Camera_SmoothFollowTest,
                      Camera_Transform, OneProducerItem>();
  ComponentNames::Add<PlotDialogContorl, PlotHeadEffect, PlotBgChangeEffect, PlotGetItem>();
  ComponentNames::Add<TimeLineArea, TimeLineBinder, TimeLineBookCtrl, TimeLineMainCityEffAnimCtrl,
                      TimelineLightController, VirtualCameraBinder, CameraBrightness>();
  ComponentNames::Add<SpeedClip, CameraShakeClip, NameActivationClip, SoundClip, MessageClip, LabelTextClip,
                      MovieClip>();
}
