/*
 * Records addresses meant for the outside browser instead of opening them.
 */
#include "engine/platform/WebView.h"

#include "engine/scene/Device.h"

void WebView::OpenOutside(const std::string& address) { Device::openedAddresses.push_back(address); }
