using Data.DataBaseNS;
using Nelvora.Engine.Hosting;
using Core.Event;
using Nelvora.Core;
using Nelvora.Engine.Motion;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using Screen = Nelvora.Game.Screens.Screen;

namespace Nelvora.Game.Lobby;

/// <summary>The lobby's main page, with the button that starts the next level.</summary>
public sealed partial class LobbyScreenLifeSystem : Screen, ILobbyPlayButton
{
    private const float BounceScale = 1.15f, BounceSeconds = 0.07f, BeforeCoins = 0.8f, BetweenCoins = 0.06f;
    private const int CoinSteps = 10;

    private Sequence? collectibleArrivedSequence;

    public override string GetName() => ScreenManager.LobbyScreen;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        playButton.Activate(GameState.NORMALSEQUENCE, PlayButtonOpenLocation.Lobby);
        ShowProgress();
        CollectCoins().Forget();
    }

    public void ActivatePlayButton() => playButton.MakeButtonInteractable();
    public void DeactivatePlayButton() => playButton.MakeButtonUninteractable();

    protected override void OnWake()
    {
        currencyPanelVisibilitySO = new CurrencyPanelVisibilitySO(new CurrencyPanelVisibility(true, true, false, true, true, 0));
        EventManager.CollectibleArrived += OnCollectibleArrived;
    }

    protected override void OnDestroy() => EventManager.CollectibleArrived -= OnCollectibleArrived;

    /// <summary>What the last level has earned arrives little by little.</summary>
    private async Task CollectCoins()
    {
        await Wait.Seconds(BeforeCoins, Token);
        var share = Math.Max(PlayerData.Instance.model.coinQueue / CoinSteps, 1);
        while (PlayerData.Instance.model.coinQueue > 0)
        {
            PlayerData.GetFromCoinQueue(share);
            EventManager.InvokeCoinArrived();
            await Wait.Seconds(BetweenCoins, Token);
        }
    }

    /// <summary>A prize that lands on the button makes it jump.</summary>
    private void OnCollectibleArrived()
    {
        collectibleArrivedSequence?.Kill();
        var button = playButton.SceneObject.Transform;
        collectibleArrivedSequence = Move.Sequence().For(playButton.SceneObject)
            .Append(button.ScaleTo(BounceScale, BounceSeconds)).Append(button.ScaleTo(1, BounceSeconds));
        VibrationManager.VibrateLight();
        SoundManager.Instance?.PlaySoundFx(SoundFxType.LotusArrived, 0, false);
    }
}
