#include "shell/NotSavedPopup.h"

#include "Young/Effects.h"
#include "engine/core/Stage.h"
#include "engine/store/Store.h"
#include "made/names/shell.h"
#include "made/texts/general.h"

using namespace engine;

bool LayerNotSaved::init(std::function<void()> begin) {
    const bool isOpen = Store::get().trouble() == Store::Trouble::alreadyOpen;
    if (!LayerInfoPopup::init(PartName(res::info_popup_layout), txt::oops, isOpen ? txt::already_open : txt::cant_save,
                              txt::ok, 2, false))
        return false;
    if (!begin) {
        everySecond([this] {
            if (Store::get().trouble() == Store::Trouble::none) close();
        });
        return true;
    }
    for (const int part : {res::close_button, res::action_button}) button(part)->setVisible(false);
    messageText->setPosition(messageText->position() - Point{0, 45}); // their room is free
    every(1, [this, begin = std::move(begin)](Seconds) {
        if (Store::get().openAgain()) close(begin);
    });
    return true;
}

NodePtr LayerNotSaved::scene(std::function<void()> begin) {
    const auto scene = create<Node>();
    scene->add(backdrop("home/hills.png"));
    scene->add(create<LayerNotSaved>(std::move(begin)), 0, "LayerNotSaved");
    return scene;
}

void LayerNotSaved::tell() {
    constexpr int front = 1000;
    static std::weak_ptr<Node> told;
    Node* const scene = Stage::get().scene();
    if (!scene || Stage::get().changing() || told.lock().get() == scene) return;
    told = scene->weak_from_this();
    openPopup<LayerNotSaved>(*scene, front, "LayerNotSaved");
}
