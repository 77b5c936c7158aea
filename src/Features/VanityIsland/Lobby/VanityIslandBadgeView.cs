/*
 * Shows the player's tokens on the lobby icon and leads to the island. Two paths run apart from
 * each other: a change of Tokens counts the number up or down and reports when that animation is
 * done, while the collection signal plays the flying gain and then reports the amount as
 * collected. The gain doesn't touch the number, which follows the data alone.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.UIAnimationUtillies.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The icon that opens the island. It always shows the tokens; won ones fly here and are counted.</summary>
public sealed class VanityIslandBadgeView : LobbyIcon
{
    private readonly LocalizedText _tokensText;
    private readonly IconGain _gain;
    private readonly UpdateTextAmountAnimation _textAmountAnimation = new();
    private readonly ScenarioBase _collectTokensScenario;
    private VanityIslandViewData? _viewData;
    private long _currentTokensAmountDisplay;

    [Template("VanityIslandBadge")]
    public VanityIslandBadgeView() : base("palmIsland", "Sunny Island")
    {
        SceneObject.Name = "island";
        _gain = AddGain("islandToken");
        _tokensText = AddAmount("islandToken");
        SceneObject.Add(_textAmountAnimation);
        // Built once and played for each collection; the amount isn't part of it and is written
        // into the gain before each run.
        _collectTokensScenario = [Sound(SoundFxType.CoinAppear), Call(_gain.Show), Sound(SoundFxType.CoinArrived), Pulse(Tile)];
    }

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        // Initialize can run again with other data. The signal is then already listened to, and
        // the old data has to be left before the field is overwritten.
        if (_viewData == null)
            Listen<VanityIslandStartTokensCollectionSignal>((int amount) => OnCollectTokens(amount).Forget());
        else
            _viewData.Tokens.ValueChanged -= OnTokensChanged;
        _viewData = (VanityIslandViewData)data;
        // The starting number is shown without animation, and later changes count from it.
        _currentTokensAmountDisplay = _viewData.Tokens.Value;
        _tokensText.SetNonLocalizedText($"{_viewData.Tokens.Value}");
        _viewData.Tokens.ValueChanged += OnTokensChanged;
        SignalBus.Get<VanityIslandBadgeShownSignal>().Invoke(_viewData);
    }

    public override void OnClickOnline()
    {
        // Needs Initialize to have run, since the click is reported together with the data.
        SignalBus.Get<VanityIslandBadgeClickedSignal>().Invoke(new(_viewData!, "vanity_island"));
        SignalBus.Get<VanityIslandEnterIslandSignal>().Invoke("vanity_lobby_badge_clicked");
    }

    protected override void OnDestroy()
    {
        if (_viewData != null)
            _viewData.Tokens.ValueChanged -= OnTokensChanged;
    }

    private void OnTokensChanged(long tokens)
    {
        // The number already shown is the start, and the callback tells the others when the count
        // has arrived.
        _textAmountAnimation.UpdateTextAmount(_currentTokensAmountDisplay, tokens, _tokensText.SceneObject.Get<Text>()!,
            static () => SignalBus.Get<VanityIslandTokensTextAnimationCompletedSignal>().Invoke());
        // Moved to the goal while the animation still runs, so the next change starts from the
        // right number.
        _currentTokensAmountDisplay = tokens;
    }

    private async Task OnCollectTokens(int amount)
    {
        // Must be set before the scenario starts, because that shows whatever text the gain holds.
        _gain.Amount.SetNonLocalizedText($"+{amount}");
        await _collectTokensScenario.ExecuteCommandsSafe();
        // Sent after the wait, so listeners hear of the tokens when the scenario is over.
        SignalBus.Get<VanityIslandTokensCollectedSignal>().Invoke(amount);
    }
}
