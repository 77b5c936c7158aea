using Modules.UI.Curtain.Scripts;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Motion;
using Nelvora.Game.Masters;

namespace Nelvora.Game.Screens;

/// <summary>Covers everything while the game switches between lobby and level, and can take all touches away.</summary>
public sealed partial class Curtain : Component
{
    private Sequence? curtainSequence;
    private INelvoMasterProgressService _masters = null!;

    public int curtainType => CurtainConfigData.Instance.model.curtainType;

    [Inject]
    public void Construct(INelvoMasterProgressService masters) => _masters = masters;

    /// <summary>Covers the screen.</summary>
    public Sequence CloseCurtain() => Play(ActiveModule.CloseCurtain());

    /// <summary>Sets pictures that hint at the next page.</summary>
    public void Announce(IEnumerable<Sprite> things) => ActiveModule.Announce(things);

    /// <summary>Uncovers it.</summary>
    public Sequence OpenCurtain() => Play(ActiveModule.OpenCurtain());

    /// <summary>Whether open screens stay until they are covered.</summary>
    public bool shouldCloseScreenOnCurtainClosed() => curtainType is 2 or 3;

    public void BlockInput() => inputBlocker.RaycastTarget = true;
    public void DontBlockInput() => inputBlocker.RaycastTarget = false;

    public void InitializeForTheGameStart()
    {
        curtainSequence?.Kill();
        canvas.OverrideSorting = true;
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = 100;
        DontBlockInput();
    }

    protected override void OnWake() => InitializeForTheGameStart();

    private CurtainModuleBase ActiveModule =>
        _masters.HasJoined() ? nelvoMasterCurtain : curtains[Math.Abs(curtainType) % curtains.Count];

    private Sequence Play(Movement module)
    {
        curtainSequence?.Kill();
        curtainSequence = Move.Sequence().Insert(0, module);
        if (module.IsUnscaled)
            curtainSequence.Unscaled();
        // A new player waits behind the loading panel, so an animation would be invisible.
        if (GameHost.Current.IsHurried)
            curtainSequence.Complete();
        return curtainSequence;
    }
}
