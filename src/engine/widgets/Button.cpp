#include "engine/basics/Log.h"
#include "engine/objects/World.h"
#include "engine/widgets/Widgets.h"

template struct Registered<Button>;

void Button::AddHandler(Handler handler) { handlers.push_back(std::move(handler)); }

void Button::SetHandler(Handler handler) {
    RemoveHandlers();
    AddHandler(std::move(handler));
}

void Button::RemoveHandlers() { handlers.clear(); }

// Calls "Component.Operation" or "Operation" on the nearest object above that has it.
static void CallFromLayout(Button& button, const std::string& wanted, const std::string& argument) {
    const size_t dot = wanted.find('.');
    const std::string operation = dot == std::string::npos ? wanted : wanted.substr(dot + 1);
    for (Ref<Object> from = button.object; from; from = from->Parent())
        for (const Ref<Component>& component : from->GetAll<Component>()) {
            if (dot != std::string::npos && component->Kind().name != wanted.substr(0, dot)) continue;
            if (component->CallOperation(operation, argument)) return;
        }
    throw std::runtime_error("no operation " + wanted + " for " + button.object->name);
}

void Button::Click() {
    if (!Works()) return;
    // A handler may end this button or bind it anew; the rest of the list still runs, such as the sound of the click.
    const std::vector<Handler> calls = handlers;
    if (!onClick.empty())
        World::Guard(this, [&] { CallFromLayout(*this, std::string(onClick), std::string(argument)); });
    for (const Handler& call : calls) World::Guard(this, call);
}

void Button::OnClick(const Pointer&) { Click(); }
