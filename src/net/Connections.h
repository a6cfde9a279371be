#pragma once

// Of both sides of a game's connections: small messages leave at once, and who has vanished without a word is missed
// after half a minute.
void PrepareConnection(int socket);
