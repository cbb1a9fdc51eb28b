/*
 * Registers the controller, which fights just as PartsController does.
 */
#include "battle/controllers/ZzoneController.h"

template struct Registered<ZzoneController>;
