/*
 * Holds the settings panel's registration and its method defined outside the class.
 */
#include "boot/UIOption.h"

static const Registered<UIOption> registered;

void UIOption::LoginBtnsSetting() {}
