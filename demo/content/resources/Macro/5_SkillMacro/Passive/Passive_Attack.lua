Include "Traits"

FromTheStart(function() Raise(Me, "passive_attack", "attack_up", 1000) end)
