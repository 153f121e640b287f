Include "Traits"

FromTheStart(function() Ward(Me, "passive_unshaken", "stun") end)
