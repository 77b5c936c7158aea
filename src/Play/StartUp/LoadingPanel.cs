using Core.Signal;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Screens;

/// <summary>The game itself has no listener for it.</summary>
public sealed class OnLoadingPanelDestroySignal : Signal;

/// <summary>Covers the start of the game, with a picture, the loading progress and the player's name.</summary>
public sealed partial class LoadingPanel : GameView, IEachFrame
{
    private const string SecondsKey = "LoadingSeconds";
    private const float FallSeconds = 0.42f, BetweenFalls = 0.09f, Leap = 90, OpenSeconds = 0.36f, FillSpeed = 8, FewestSeconds = 1, MostSeconds = 8;

    /// <summary>Used before there is a measured value. The first start also loads the first level.</summary>
    private const float FirstSeconds = 3.5f;

    /// <summary>The share of the start that is reported as progress. The rest is the scene's own work.</summary>
    private const float PartTold = 0.45f;

    /// <summary>Up to Even, the bar moves at constant speed. If the start takes longer than the last one, it slows down but never stops.</summary>
    private const float Even = 0.86f, AlmostFull = 0.99f;

    private readonly Listeners _login = new();
    private readonly double _begun = GameHost.Current.Clock.UnscaledNow is var now && now < FewestSeconds ? 0 : now;
    private double _asked;

    /// <summary>A start that took very long was disturbed, and says nothing about this one.</summary>
    private float _expected = PlayerPrefs.Current.GetFloat(SecondsKey, FirstSeconds) is var last and < MostSeconds
        ? MathF.Max(last, FewestSeconds) : FirstSeconds;

    private bool _isOver;

    /// <summary>While the player reads and decides, the bar rests.</summary>
    public bool WaitsForPlayer { get; set; }

    private float Seconds => (float)(GameHost.Current.Clock.UnscaledNow - _begun - _asked);

    /// <summary>From 0 to 1. The bar fills as fast as the last start went, and faster as soon as this one turns out to be.</summary>
    public void SetProgress(float percentage) =>
        // Early progress says little about the rest, so it has less weight.
        _expected = float.Lerp(_expected, Math.Clamp(Seconds / (percentage * PartTold), FewestSeconds, _expected), percentage);

    public void EachFrame()
    {
        if (_isOver)
            return;
        GameHost.Current.IsHurried = !WaitsForPlayer;
        if (WaitsForPlayer)
        {
            _asked += GameHost.Current.Clock.UnscaledDelta;
            return;
        }
        var (way, fill) = (Seconds / _expected, _loadingFillImage.fillAmount);
        if (way > Even)
            way = AlmostFull - (AlmostFull - Even) * MathF.Exp((Even - way) / (AlmostFull - Even));
        _loadingFillImage.fillAmount = float.Lerp(fill, MathF.Max(fill, way), MathF.Min(FillSpeed * GameHost.Current.Clock.UnscaledDelta, 1));
    }

    protected override void OnWake()
    {
        SceneObject.SurvivesLoads = true;
        _playerIdDisplayer.SceneObject.Active = false;
        _login.Listen<OnAuthenticationFinishedSignal>(SetPlayerId);
        _login.Listen<OnProcessLoginResponseSignal>(OnLoginResponse);
        AtEnd(_login.End);
        Listen<LoadingPanelDisableSignal>(Deactivate);
    }

    protected override void OnDestroy()
    {
        GameHost.Current.IsHurried = false;
        SignalBus.Get<OnLoadingPanelDestroySignal>().Invoke();
    }

    private void OnLoginResponse(LoginProgressInfo progress) => SetPlayerId();

    /// <summary>Shows the player's id. Called by whichever of the two signals comes first.</summary>
    private void SetPlayerId()
    {
        _playerIdDisplayer.Activate("loading_panel", "loading", includeTitle: true);
        _login.End();
    }

    private void Deactivate()
    {
        SignalBus.Get<LoadingPanelDisableSignal>().Unsubscribe(Deactivate);
        _isOver = true;
        GameHost.Current.IsHurried = false;
        PlayerPrefs.Current.Set(SecondsKey, Seconds);
        Move.Value(_loadingFillImage.fillAmount, 1, FallSeconds, fill => _loadingFillImage.fillAmount = fill).Unscaled().For(this);
        Motions.Current.Kill(_splashImage.SceneObject);
        foreach (var (i, toy) in _toys.Index())
            _hole.Swallow(toy, FallSeconds, Leap).Delay(i * BetweenFalls).Unscaled();
        _hole.Open(OpenSeconds).Delay(FallSeconds + (_toys.Length - 1) * BetweenFalls).Unscaled().For(SceneObject).Completed(SceneObject.Destroy);
    }
}
