Include "Traits"

FromTheStart(function() Raise(Me, "passive_critical", "critical_up", 1500) end)
