#include "boot/UIOption.h"

void UIOption::LoginBtnsSetting() {}
