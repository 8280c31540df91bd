// How a task looks, on the pass and on its icon at home.
#pragma once

#include "passes/adventure/AdventurePass.h"

/// Its picture, how far the bar is, and what that means: 3/5.
void showTaskOn(const engine::NodePtr& row, const pass::Task&, int done);
/// The bar runs on from where it is.
void fillTaskOn(const engine::NodePtr& row, const pass::Task&, engine::Seconds);
