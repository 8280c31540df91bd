// Somebody who furnishes the panda's homes, with the fingers.
#pragma once

class Hands;

/// Opens the boxes of the board that is shown until so many more pieces stand in their room. The tickets are a present.
void unpack(Hands&, int pieces);
