#include "Young/Places.h"

using engine::Point;

float Best(float x1, float y1, float x2, float y2) {
    return std::hypot(x2 - x1, y2 - y1);
}

float calculateDrawing(float a, float b) {
    return a / b;
}

Point getCityPosByUneasyIndex(Point centre, int index, int count, int spacing) {
    // Half points are dropped, so that pictures stay sharp.
    const int half = spacing / 2;
    if (count == 2) return {centre.x + (index == 0 ? -half : half), centre.y};
    if (count <= 3) return {centre.x + (index - count / 2) * spacing, centre.y};
    return {centre.x + spacing + index * spacing - half - count * spacing / 2, centre.y};
}

Point getCurveControlPoint(Point start, Point end, float across, float along) {
    const Point way = end - start;
    const Point right{way.y, -way.x};
    return start + way * along + right * across;
}
