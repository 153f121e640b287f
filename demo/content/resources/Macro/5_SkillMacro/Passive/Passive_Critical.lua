Include "Traits"

FromTheStart(function() Raise(Me, "passive_critical", "critical_up", 5000) end)
