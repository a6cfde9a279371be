#include "net/web/WebServices.h"

#include "lang/Statics.h"

WebServices& WebServices::Get() { return Global<WebServices>(); }
