using Core.NewInitializationFlow;
using Modules.NewLiveEvents.Scripts.LiveOpsFeatureFlag;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Masters;

/// <summary>The crowns that a master's win still pays at this attempt.</summary>
public readonly record struct CrownContentModelView(bool isCrownMultiplierActive, int crownCount)
{
    public static CrownContentModelView GetCrownContentViewModel(bool isCrownMultiplierActive, int retryCount) =>
        isCrownMultiplierActive ? new(isCrownMultiplierActive: true, retryCount switch { 0 => 3, 1 => 2, _ => 1 }) : default;
}

/// <summary>A row of crowns. One that is too short for the count isn't shown.</summary>
public sealed class NelvoMasterCrownMultiplierContentView(SceneObject view, SceneObject[] crowns)
{
    public bool IsVisible => view.Active;

    public void Activate(int activeCrownCount)
    {
        view.Active = activeCrownCount >= 0 && activeCrownCount <= crowns.Length;
        for (var i = 0; i < crowns.Length; i++)
            crowns[i].Active = i < activeCrownCount;
    }

    public void Deactivate() => view.Active = false;
}

/// <summary>Tells a master before a round what it can pay. Beside the strip of the calendric streak the row is smaller.</summary>
public sealed class NelvoMasterContentViewController(
    NelvoMasterCrownMultiplierContentView crownMultiplierView, NelvoMasterCrownMultiplierContentView crownMultiplierViewForCoreWinStreak)
{
    public bool IsVisible => crownMultiplierView.IsVisible || crownMultiplierViewForCoreWinStreak.IsVisible;

    public void Activate(bool hasJoinedNelvoMaster, CrownContentModelView model)
    {
        Deactivate();
        if (!hasJoinedNelvoMaster || !model.isCrownMultiplierActive)
            return;
        var isBesideStreak = LiveOpsFeatureFlagConfigDataSaveLoad.Load().winStreakKind == WinStreakKind.Calendric;
        (isBesideStreak ? crownMultiplierViewForCoreWinStreak : crownMultiplierView).Activate(model.crownCount);
    }

    public void Deactivate()
    {
        crownMultiplierView.Deactivate();
        crownMultiplierViewForCoreWinStreak.Deactivate();
    }
}
