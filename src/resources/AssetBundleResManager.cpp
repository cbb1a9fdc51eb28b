#include "resources/AssetBundleResManager.h"
