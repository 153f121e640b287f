Include "Traits"

FromTheStart(function() Guard(Me, "passive_guard", 1000) end)
