using Core.Event;
using Modules.Gift.Scripts;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Flights;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>The place of one collected reward. The reward flies from here to its counter if that is visible; otherwise it rises and fades.</summary>
public sealed class CollectableEntityWrapperView : EntityWrapperView
{
    private const float RiseSeconds = 0.5f, FadeSeconds = 0.25f, Rise = 320, FlySeconds = 0.45f, LandsAt = 0.55f;

    public ScenarioBase? _collectScenario;
    public float _collectableAnimationDuration = 1.033f;

    /// <summary>The sparkles at the place where the player's prizes are kept, for pages without counters.</summary>
    public ParticleSystem? Keeper { get; init; }

    private bool _holdsCounter;

    /// <summary>Coins fly to the purse where the page has one.</summary>
    public CoinPurse? Purse { get; set; }

    private Vector3? Counter
    {
        get
        {
            if (Purse != null)
                return Gift == GiftType.Coin ? Purse.CoinPosition : null;
            if (UIContainer.Instance?.GetCurrencyContainer() is not { isEnabled: true } panel || !LiesOverLobby)
                return null;
            return Gift switch
            {
                GiftType.Coin => panel.GetCoinPosition(),
                GiftType.LimitlessLife => panel.GetHeartPosition(),
                _ => null,
            };
        }
    }

    /// <summary>True if the lobby's counters are visible behind this view. A popup's shade doesn't hide them, but a separate page does.</summary>
    private bool LiesOverLobby
    {
        get
        {
            for (var around = SceneObject.Parent; around != null; around = around.Parent)
            {
                foreach (var part in around)
                {
                    if (Pieces.IsShade(part))
                        return true;
                }
            }
            return false;
        }
    }

    public Task PlayCollectAnimation()
    {
        HoldCounter();
        return _collectScenario.ExecuteCommandsSafe();
    }

    public float GetAnimationLength() => _collectableAnimationDuration;

    internal async Task Leave(float secondsToSee)
    {
        var motion = PartMotion.Of(SceneObject);
        var counter = Counter;
        var goal = counter ?? Keeper?.Transform.Position;
        if (goal == null)
            _ = motion.Offset(new Vector2(0, Rise), RiseSeconds).Ease(Ease.InOutCubic);
        await Wait.Seconds(secondsToSee);
        if (IsDestroyed)
            return;
        if (goal is { } place)
            await FlyTo(place, motion, counter == null ? Keeper!.Play : NotifyCounter);
        else
            _ = motion.Alpha(0, FadeSeconds).Ease(Ease.Linear);
    }

    protected override void OnDestroy() => Land();

    private async Task FlyTo(Vector3 goal, PartMotion motion, Action arrived)
    {
        var way = Transform.Parent!.ToLocal(goal) - Transform.LocalPosition;
        _ = motion.Scale(LandsAt, FlySeconds).Ease(Ease.InCubic);
        await motion.Offset(new Vector2(way.X, way.Y), FlySeconds).Ease(Ease.InQuad);
        if (IsDestroyed)
            return;
        motion.Alpha(0, 0).Complete();
        Land();
        arrived();
    }

    private void NotifyCounter()
    {
        if (Gift == GiftType.Coin)
            EventManager.InvokeCoinArrived();
        else
            EventManager.InvokeHeartArrived();
    }

    /// <summary>The player has it already, but sees it counted when it lands; also while it waits for its turn to set out.</summary>
    internal void HoldCounter()
    {
        if (_holdsCounter || IsDestroyed || Gift != GiftType.Coin || Counter == null)
            return;
        _holdsCounter = true;
        CoinsOnTheirWay.Heaps++;
        Purse?.Show();
    }

    private void Land()
    {
        if (!_holdsCounter)
            return;
        _holdsCounter = false;
        CoinsOnTheirWay.Heaps--;
    }
}
