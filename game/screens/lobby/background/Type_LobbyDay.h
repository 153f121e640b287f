#pragma once

/// The parts of the day, as the lobby's background shows them.
enum class Type_LobbyDay { Dawn, Morning, Afternoon, Evening, Night, None = 100 };
