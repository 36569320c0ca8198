// Rooms and window frames. They have a shader of their own because one for the whole terrain takes some drivers half a
// minute to compile.

const bool OPEN_LAND = false;

#include <building-albedo>
#include <terrain-stage>
