using Nelvora.Game.Presentation.Scenarios;
using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Features.VanityIsland.Art;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.UIAnimationUtillies.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>The way to the island. Won tokens arrive here.</summary>
public sealed class VanityIslandBadgeView : IconView
{
    private readonly LocalizedText _tokensText = TileNote("0"), _collectTokensAmountText = Hugging(Label("", Number.At(64), 0), 200);
    private readonly UpdateTextAmountAnimation _textAmountAnimation = new();
    private readonly ScenarioBase _collectTokensScenario;
    private VanityIslandViewData? _viewData;
    private long _currentTokensAmountDisplay;

    [Template("VanityIslandBadge")]
    public VanityIslandBadgeView()
    {
        SceneObject mark, picture, arriving;
        var time = TileNote("");
        var timePlate = NotePlate(time);
        var tokens = NotePlate(_tokensText);
        tokens.Add(Icon("token", 46).Left(-10));
        var tile = Card(Sky, 160, 160, picture = IslandArt.Thumbnail("island", 150).At(0, 6).SceneObject, tokens.Bottom(30), TileName("Island"), BelowName(timePlate),
            mark = Badge("!").Whole.Corner(Vector2.One, -16, -16).Off(), arriving = Row(6, Icon("token", 84), _collectTokensAmountText).At(0, 0).Off());
        Pressable(Group(160, 160, tile.Top(0)), "island", OnClick).SceneObject.With(this);
        SceneObject.Add(_textAmountAnimation);
        SceneObject.Add(new IconTimerView(timePlate.Add(new TimerView(time, TimeFormatterKind.LegacyDurationFormatter)), timePlate));
        SceneObject.Add(new GenericBadgeIndicatorView(mark));
        (_showScenario, _hideScenario) = ([Pop(tile)], [Fade(tile, 0)]);
        _collectTokensScenario = [Sound(SoundFxType.CoinAppear), Pop(arriving, 0.3f), Wait(0.45f), Meanwhile(Fade(arriving, 0, 0.25f)), Sound(SoundFxType.CoinArrived), Pulse(picture), Steps.Hide(arriving)];
    }

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        if (_viewData == null)
            Listen<VanityIslandStartTokensCollectionSignal>((int amount) => OnCollectTokens(amount).Forget());
        else
            _viewData.Tokens.ValueChanged -= OnTokensChanged;
        _viewData = (VanityIslandViewData)data;
        _currentTokensAmountDisplay = _viewData.Tokens.Value;
        _tokensText.SetNonLocalizedText($"{_viewData.Tokens.Value}");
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
        _textAmountAnimation.UpdateTextAmount(_currentTokensAmountDisplay, tokens, _tokensText.SceneObject.Get<Text>()!,
            static () => SignalBus.Get<VanityIslandTokensTextAnimationCompletedSignal>().Invoke());
        _currentTokensAmountDisplay = tokens;
    }

    private async Task OnCollectTokens(int amount)
    {
        _collectTokensAmountText.SetNonLocalizedText($"+{amount}");
        await _collectTokensScenario.ExecuteCommandsSafe();
        SignalBus.Get<VanityIslandTokensCollectedSignal>().Invoke(amount);
    }
}

/// <summary>Leads to the island from wherever it stands.</summary>
public sealed class VanityEnterIslandCta : Component
{
    private IVanityIslandActiveEvent? _vanityIslandActiveEvent;

    [Inject]
    public void Construct(IVanityIslandActiveEvent? vanityIslandActiveEvent = null) => _vanityIslandActiveEvent = vanityIslandActiveEvent;

    public void GoToIsland()
    {
        if (_vanityIslandActiveEvent?.IsActive == true)
            _vanityIslandActiveEvent.GoToIsland("vanity_cta_clicked");
    }
}
