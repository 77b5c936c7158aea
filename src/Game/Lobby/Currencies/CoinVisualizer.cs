using Core.Event;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Rewards.Flights;
using Nelvora.Game.Store;
using Quillfen.Nelvora.UI.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Currencies;

/// <summary>The counter of the player's coins.</summary>
public sealed class CoinVisualizer : BaseCoinVisualizer, IEachFrame
{
    /// <summary>Shared by all counters, since hidden ones are notified of each coin, too.</summary>
    private static readonly RisingNotes _chime = new(pause: 0.5f, shortest: 0.03f, 0, 2, 4, 7, 9, 7, 4) { FirstAtTheTop = 3 };

    private readonly CoinAmount _amount;
    private readonly Punch _punch;
    private readonly ParticleSystem particleSystem;
    private double lastParticleTime = double.MinValue;
    private bool isEnabled;

    /// <param name="width">The width in canvas units.</param>
    /// <param name="onMore">For popups, which would hide the store: called so that they can close first.</param>
    public CoinVisualizer(float width, Action? onMore = null)
    {
        var coinAmountText = Counter("coin", "0", width, onMore ?? GetMoreCoin);
        _amount = new CoinAmount(coinAmountText);
        Whole = coinAmountText.Whole.With(this);
        particleSystem = SparklesAt(Whole);
        _punch = new Punch(Whole);
    }

    public override SceneObject Whole { get; }

    /// <summary>The place where coins that fly in land.</summary>
    public Transform coinImage => Whole.Child(0).Transform;

    public override void Activate()
    {
        isEnabled = true;
        Whole.Active = true;
        _amount.Begin();
    }

    public override void Deactivate()
    {
        isEnabled = false;
        Whole.Active = false;
    }

    public void GetMoreCoin()
    {
        new OpenStoreCommand(OpenStoreReason.CoinVisualizer).Execute();
        InvokeSignal();
    }

    public void InvokeSignal() => SignalBus.Get<CoinVisualizerClickedSignal>().Invoke();

    public void EachFrame()
    {
        if (isEnabled)
            _amount.Update();
    }

    protected override void OnWake() => EventManager.OnCoinArrived += OnCoinArrived;
    protected override void OnDestroy() => EventManager.OnCoinArrived -= OnCoinArrived;

    /// <summary>Several coins in a row make the counter sparkle only now and then.</summary>
    private void OnCoinArrived()
    {
        _punch.Play();
        var now = GameHost.Current.Clock.Now;
        if (_chime.Next(now) is { } pitch)
            SoundManager.Instance?.PlaySoundFxWithPitch(SoundFxType.CoinArrived, pitch);
        if (now - lastParticleTime <= particleSystem.Duration / 3)
            return;
        lastParticleTime = now;
        particleSystem.Play();
        VibrationManager.VibrateLight();
    }

    /// <summary>Sparkles that come out of a counter's picture.</summary>
    internal static ParticleSystem SparklesAt(SceneObject counter)
    {
        var place = Group(0, 0).At(0, 0);
        counter.Child(0).Add(place);
        return place.Add(Sparkles(170));
    }
}

/// <summary>Makes a counter jump when something lands in it.</summary>
internal sealed class Punch(SceneObject target)
{
    private const float Larger = 1.1f, UpSeconds = 0.07f, DownSeconds = 0.08f;

    private Sequence? _sequence;

    public void Play()
    {
        _sequence?.Complete();
        _sequence = Move.Sequence().For(target).Append(target.Transform.ScaleTo(Larger, UpSeconds)).Append(target.Transform.ScaleTo(1, DownSeconds));
    }
}
