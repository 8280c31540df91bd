// Something is too dear just now. Levels bring more of it: this leads to the next one.
#pragma once

#include "shell/Popup.h"

class NotEnough : public Popup {
public:
    using Node::init;

protected:
    bool init(int layoutName, Words title, Words message);
};

/// Of farm cash, for a factory or the barn.
class registerPracticeBecomeCash : public NotEnough {
public:
    bool init() override;
};

/// Of stars, for the next place.
class GenericLayerNotFifthStars : public NotEnough {
public:
    bool init() override;
};
