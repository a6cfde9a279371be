#pragma once

// The hero wears a piece as soon as the player says so. What he wore before is kept until the server agrees.
void ConfirmWorn();
void RestoreWorn();  // it doesn't
