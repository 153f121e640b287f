-- Monsters lash out at anybody, and take cover when one of them is hurt.
Include "Tactics"

function On.Play_FillCardSlots()
    return Unleash("Random") or Protect(6000) or Attack("Random") or MakeDo()
end
