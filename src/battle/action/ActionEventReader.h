#pragma once
#include "battle/action/ActionEventDataBase.h"

class XmlNode;

// One event as an action file describes it.
Shared<ActionEventDataBase> ReadActionEvent(const XmlNode& element);
