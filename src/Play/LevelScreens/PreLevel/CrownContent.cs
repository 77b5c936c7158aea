namespace Nelvora.Game.Masters;

/// <summary>The crowns that a master's win still pays at this attempt.</summary>
public readonly record struct CrownContentModelView(bool isCrownMultiplierActive, int crownCount)
{
    public static CrownContentModelView GetCrownContentViewModel(bool isCrownMultiplierActive, int retryCount) =>
        isCrownMultiplierActive ? new(isCrownMultiplierActive: true, retryCount switch { 0 => 3, 1 => 2, _ => 1 }) : default;
}

/// <summary>Tells a master before a round what it can pay. Too many crowns for the row aren't shown.</summary>
public sealed class NelvoMasterContentViewController(SceneObject crownMultiplierView, SceneObject[] crowns)
{
    public void Activate(bool hasJoinedNelvoMaster, CrownContentModelView model)
    {
        crownMultiplierView.Active =
            hasJoinedNelvoMaster && model.isCrownMultiplierActive && model.crownCount >= 0 && model.crownCount <= crowns.Length;
        for (var i = 0; i < crowns.Length; i++)
            crowns[i].Active = i < model.crownCount;
    }

    public void Deactivate() => crownMultiplierView.Active = false;
}
