#pragma once

/// The factions. Tables and the server use the numbers.
enum class Type_Affiliation { None, Rosemary, Dornmark, Fernsong, Quorensa, Tessarian };
