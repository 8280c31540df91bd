// Where things stand in a row, and how they fly.
#pragma once

#include "engine/core/Geometry.h"

/// The distance between two points.
float Best(float x1, float y1, float x2, float y2);
/// a / b. Flights take calculateDrawing(distance, 1280) seconds: 1,280 points a second.
float calculateDrawing(float a, float b);

/// The place of item `index` in a row of `count` that stands around `centre`.
engine::Point getCityPosByUneasyIndex(engine::Point centre, int index, int count, int spacing);

/// A control point that bends a flight to its right: `along` says how far along the way it lies, `across` how far
/// beside it, both in lengths of the flight.
engine::Point getCurveControlPoint(engine::Point start, engine::Point end, float across, float along);
