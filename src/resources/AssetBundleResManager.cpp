#include "resources/AssetBundleResManager.h"

#include "engine/app/Http.h"
#include "engine/templates/Templates.h"
#include "shared/Settings.h"

Ref<Object> AssetBundleResManager::Load(const std::string& path) {
    return Templates::Exists(path) ? &Templates::Pattern(path) : nullptr;
}

Routine AssetBundleResManager::AssetBundleLoad() {
    const Shared<HttpExchange> download = Http::Get(Settings::Get().test_bundle);
    while (!download->done) co_await NextFrame{};
    bundle = download->Succeeded() ? std::move(download->body) : "";
}
