#pragma once

namespace local {

struct Role;

// Another version may have saved the role, with other content. What it is in the middle of goes on with today's: what
// is new reaches it, what has changed asks for what its page says, and what is gone is in nobody's way. Called at each
// login. Each theme has a function for its part; whoever keeps something new that copies a row, or names one, adds his.
void Settle(Role& role);

}  // namespace local
