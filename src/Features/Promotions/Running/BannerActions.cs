/*
 * Hides or shows the ad banner as a step of an action sequence. BannerAction.Run asks the game
 * state, calls Change of the concrete action only in a normal level or a daily quest, and then
 * completes. Inject must have supplied both services before Run.
 */
using Nelvora.Core;
using Nelvora.Game.Ads;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.ActionSequencer;

namespace Quillfen.Nelvora.Promotions.Runtime.Actions;

/// <summary>In a level, the banner must not be beside the offer.</summary>
public sealed class HideBannerAction(int priority) : BannerAction(priority)
{
    protected override void Change(IAdsManager ads) => ads.HideBanner();
}

public sealed class ShowBannerAction(int priority) : BannerAction(priority)
{
    protected override void Change(IAdsManager ads) => ads.ShowBanner();
}

public abstract class BannerAction(int priority) : GameAction(priority)
{
    private IAdsManager _adsManager = null!;
    private IGameStateManager _gameStateManager = null!;

    [Inject]
    public void Inject(IAdsManager adsManager, IGameStateManager gameStateManager) =>
        (_adsManager, _gameStateManager) = (adsManager, gameStateManager);

    public override void Run()
    {
        base.Run();
        if (_gameStateManager.GameState is GameState.NORMALSEQUENCE or GameState.DAILYQUEST)
            Change(_adsManager);
        // This stands outside the condition, so the action also completes in states where the
        // banner is left alone.
        Complete();
    }

    protected abstract void Change(IAdsManager ads);
}
