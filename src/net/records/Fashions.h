#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Types.h"

// Which jobs wear a fashion in which weapon states. State 0 stands for any when asked or taken off, for 1 and 2 when
// put on.
void AddWearInfo(Proto::Com::FashionNetInfo& fashion, const std::vector<int32>& wearJobList, int32 wearStatus);
void RemoveWearInfo(Proto::Com::FashionNetInfo& fashion, const std::vector<int32>& wearJobList, int32 wearStatus);
// For one job, which may have several entries. Says whether it wore the fashion in just that state.
bool RemoveWearinfo(Proto::Com::FashionNetInfo& fashion, int32 jobId, int32 status);
bool IsCurrentStateWear(const Proto::Com::FashionNetInfo& fashion, int32 jobId, int32 wearStatus);
