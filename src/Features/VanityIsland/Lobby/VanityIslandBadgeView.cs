using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.UIAnimationUtillies.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The icon that opens the island. Won tokens fly here, and then it shows the new number.</summary>
public sealed class VanityIslandBadgeView : LobbyIcon
{
    private readonly IconGain _balance, _gain;
    private readonly UpdateTextAmountAnimation _textAmountAnimation = new();
    private readonly ScenarioBase _collectTokensScenario;
    private VanityIslandViewData? _viewData;
    private long _currentTokensAmountDisplay;

    [Template("VanityIslandBadge")]
    public VanityIslandBadgeView() : base("palmIsland", "Sunny Island", Orange)
    {
        SceneObject.Name = "island";
        _gain = AddGain("islandToken");
        _balance = AddGain("islandToken", 1.2f);
        SceneObject.Add(_textAmountAnimation);
        _collectTokensScenario = [Sound(SoundFxType.CoinAppear), Call(_gain.Show), Sound(SoundFxType.CoinArrived), Pulse(Tile)];
    }

    protected override (string Picture, string Amount)? Standing => _viewData == null ? null : ("islandToken", $"{_viewData.Balance.Value}");

    protected override string Waiting => IsDue ? "Build" : "";

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        if (_viewData == null)
            Listen<VanityIslandStartTokensCollectionSignal>((int amount) => OnCollectTokens(amount).Forget());
        else
            _viewData.Tokens.ValueChanged -= OnTokensChanged;
        _viewData = (VanityIslandViewData)data;
        _currentTokensAmountDisplay = _viewData.Tokens.Value;
        _balance.Amount.SetNonLocalizedText($"{_viewData.Tokens.Value}");
        _viewData.Tokens.ValueChanged += OnTokensChanged;
        SignalBus.Get<VanityIslandBadgeShownSignal>().Invoke(_viewData);
    }

    public override void OnClickOnline()
    {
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
        if (tokens != _currentTokensAmountDisplay)
            _balance.Show().Forget();
        _textAmountAnimation.UpdateTextAmount(_currentTokensAmountDisplay, tokens, _balance.Amount.SceneObject.Get<Text>()!,
            static () => SignalBus.Get<VanityIslandTokensTextAnimationCompletedSignal>().Invoke());
        _currentTokensAmountDisplay = tokens;
    }

    private async Task OnCollectTokens(int amount)
    {
        _gain.Amount.SetNonLocalizedText($"+{amount}");
        await _collectTokensScenario.ExecuteCommandsSafe();
        SignalBus.Get<VanityIslandTokensCollectedSignal>().Invoke(amount);
    }
}
