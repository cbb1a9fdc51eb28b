/*
 * Gives panels access to the managers and to the animation queue on the root canvas. The Play
 * methods fill that shared queue with clips, attach an end action and start it as an opening, a
 * closing or neither. Apart from that, a panel keeps one opening and one closing action until
 * DoCallBack runs them.
 */
#include "core/widgets/UIBase.h"

#include "core/animation/UIAnimationController.h"
#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"

static Ref<UIAnimationController> FindQueue() {
    const Ref<Object> canvas = Object::FindAnywhere("Canvas", Hidden::Include);
    return canvas ? canvas->Get<UIAnimationController>() : Ref<UIAnimationController>();
}

void UIBase::OnCreate() { uianimation = FindQueue(); }

// Looks again if OnCreate hasn't run yet or found nothing. The canvas and its controller must
// exist by now, since the result is dereferenced.
UIAnimationController& UIBase::Queue() {
    if (!uianimation) uianimation = FindQueue();
    return *uianimation;
}

static UIAnimationController& Fill(UIAnimationController& queue, std::initializer_list<EUiAnimation> clips,
                                   Action ended) {
    for (const EUiAnimation clip : clips) queue.AddAnimation(clip);
    queue.SetEndAction(std::move(ended));
    return queue;
}

void UIBase::PlayOpening(std::initializer_list<EUiAnimation> clips, Action ended) {
    Fill(Queue(), clips, std::move(ended)).PlayOpenAnimation();
}

void UIBase::PlayClosing(std::initializer_list<EUiAnimation> clips, Action ended) {
    Fill(Queue(), clips, std::move(ended)).PlayCloseAnimation();
}

void UIBase::PlayClips(std::initializer_list<EUiAnimation> clips, Action ended) {
    Fill(Queue(), clips, std::move(ended)).PlayAnimation();
}

// This base version only stores the action and plays nothing. A second call before DoCallBack
// replaces the first action.
void UIBase::OpenPopAnimation(Action action) { openCallback = std::move(action); }

void UIBase::ClosePopAnimation(Action action) { closeCallback = std::move(action); }

void UIBase::DoCallBack() {
    // Each action is taken out before it runs, so it runs once and may store a new one of its kind
    // for the next time. An opening action that the closing one stores still runs in this same
    // call.
    if (const Action closed = std::exchange(closeCallback, {})) closed();
    if (const Action opened = std::exchange(openCallback, {})) opened();
}

// The header only declares the manager classes, so these getters need the full types included
// here.
Ref<GameManager> UIBase::GM() const { return GameManager::instance(); }
Ref<WWWServer> UIBase::WWWS() const { return WWWServer::instance(); }
Ref<ResManager> UIBase::RESM() const { return ResManager::instance(); }
Ref<SectorManager> UIBase::STM() const { return SectorManager::instance(); }
Ref<BlackBoxManager> UIBase::BBM() const { return BlackBoxManager::instance(); }
Ref<PopupManager> UIBase::POPM() const { return PopupManager::instance(); }
Ref<PartsManager> UIBase::PM() const { return PartsManager::instance(); }
