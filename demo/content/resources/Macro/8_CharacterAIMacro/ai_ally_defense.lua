-- Keeps the team healthy and shielded before anything else.
Include "Tactics"

function On.Play_FillCardSlots()
    return Mend(7500) or Purify() or Forestall() or Protect(8000) or Unleash("HPLower") or Attack("HPLower") or MakeDo()
end
