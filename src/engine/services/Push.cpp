/*
 * Hands out a token made from the device's id, through After and not inside Start itself.
 */
#include "engine/services/Push.h"

#include "engine/app/Device.h"

std::unique_ptr<Push> Push::Make() { return std::make_unique<DeskPush>(); }

void DeskPush::Start(std::function<void(const std::string& token)> onToken, std::function<void()>) {
    After(0, [onToken = std::move(onToken)] { onToken("desk-" + Device::Get().Id()); });
}
