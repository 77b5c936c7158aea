using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A chest that lands, shakes twice and springs open. Then its prizes jump out to their places above it and hover there. All positions depend only on
/// the time, so an impatient player can skip to the opening, and then to the end.
/// </summary>
public sealed partial class Chest : Component, IEachFrame
{
    private const float Lands = 0.3f, FirstShake = 0.5f, SecondShake = 0.92f, ShakeSeconds = 0.36f, Opens = 1.45f, SwingSeconds = 0.12f;
    private const float FirstPrize = Opens + 0.08f, BetweenPrizes = 0.12f, FlightSeconds = 0.55f, LeaveSeconds = 0.25f;

    /// <summary>If the player is in a hurry, the prizes fly faster by this factor.</summary>
    private const float Haste = 3;

    private readonly List<SceneObject> _prizes = [];
    private int _released;
    private float _time = float.NegativeInfinity, _left, _pace = 1;
    private bool _isLeaving;

    /// <summary>Raised when a prize leaves the chest.</summary>
    public event Action<SceneObject>? PrizeReleased;

    /// <summary>Returns the size of each picture for this number of prizes.</summary>
    public float PrizeSize(int count) => Unit * count switch { < 4 => 142, 4 => 120, _ => 112 };

    private float End => StartOf(Math.Max(_prizes.Count - 1, 0)) + FlightSeconds;

    /// <summary>Opens the chest. Completes when the last prize has reached its place.</summary>
    public Task Open(params IEnumerable<SceneObject> prizes)
    {
        _prizes.Clear();
        foreach (var prize in prizes)
        {
            _prizes.Add(prize);
            _flying.Add(prize);
        }
        for (var i = 0; i < _prizes.Count; i++)
            _prizes[i].At(PlaceOf(i, _prizes.Count).X * Unit, PlaceOf(i, _prizes.Count).Y * Unit);
        _time = 0;
        _left = 0;
        _pace = 1;
        _released = 0;
        _isLeaving = false;
        Pose();
        return Wait.Until(() => IsDestroyed || _time >= End);
    }

    /// <summary>Shows the chest as already open.</summary>
    public void StandOpen()
    {
        _time = End;
        _left = 0;
        _isLeaving = false;
        _twinkles.Active = true;
        Pose();
    }

    /// <summary>Opens the chest at once. If it is already open, all remaining prizes appear at once.</summary>
    public void Hurry()
    {
        var isOpen = _time >= Opens;
        if (!isOpen)
            Burst();
        _time = MathF.Max(_time, isOpen ? End : Opens);
        _pace = Haste;
    }

    /// <summary>The chest shrinks away. Its prizes stay, for others to move.</summary>
    public Task Leave()
    {
        _isLeaving = true;
        return Wait.Until(() => IsDestroyed || _left >= LeaveSeconds);
    }

    public void EachFrame()
    {
        var (before, seconds) = (_time, GameHost.Current.Clock.Delta);
        _time += seconds * _pace;
        _left += _isLeaving ? seconds : 0;
        if (Passes(Lands))
            Sound(SoundFxType.BoxWiggleCreate);
        if (Passes(FirstShake) || Passes(SecondShake))
            Sound(SoundFxType.BoxWiggleChains);
        if (Passes(Opens))
            Burst();
        while (_released < _prizes.Count && _time >= StartOf(_released))
            PrizeReleased?.Invoke(_prizes[_released++]);
        Pose();

        bool Passes(float moment) => before < moment && _time >= moment;
    }

    private static void Sound(SoundFxType effect) => SoundManager.Instance?.PlaySoundFx(effect, 0, isLooping: false);

    private void Burst()
    {
        Sound(SoundFxType.GiftSound);
        _twinkles.Active = true;
    }

    private void Pose()
    {
        var isOpen = _time >= Opens;
        PoseBody();
        PoseLids(isOpen);
        PoseLight();
        for (var i = 0; i < _shots.Length; i++)
            PoseShot(_shots[i], i);
        for (var i = 0; i < _prizes.Count && !_isLeaving; i++)
            PosePrize(Placing.RectOf(_prizes[i]), i);
    }

    /// <summary>Falls, crouches under its own weight, rocks, and leaps as it opens.</summary>
    private void PoseBody()
    {
        var height = 900 * (1 - Ease.InQuad.At(Share(0, Lands))) + 16 * (Hop(FirstShake) + Hop(SecondShake));
        var stretch = -0.2f * Spring(Lands) - 0.16f * Share(Opens - 0.14f, 0.14f) * (_time < Opens ? 1 : 0) + 0.2f * Spring(Opens);
        var size = 1 - Ease.InBack.At(Math.Min(_left / LeaveSeconds, 1));
        foreach (var half in (ReadOnlySpan<RectTransform>)[_behind, _front])
        {
            half.MotionOffset = new Vector2(0, height * Unit);
            half.MotionScale = new Vector2(1 - stretch * 0.6f, 1 + stretch) * size;
            half.MotionAngle = 4 * Rock(FirstShake) + 6 * Rock(SecondShake);
        }
        _stand.MotionScale = new Vector2(size);
    }

    /// <summary>
    /// The lid rises and turns its edge to the player, then its inside. A chest with prizes is full of light: a heap of gold would promise more.
    /// </summary>
    private void PoseLids(bool isOpen)
    {
        var swing = Share(Opens, SwingSeconds);
        _closedLid.SceneObject.Active = swing < 1;
        _openLid.SceneObject.Active = swing >= 1;
        _treasure.Active = isOpen && _prizes.Count == 0;
        _closedLid.MotionOffset = new Vector2(0, Unit * (10 * MathF.Abs(Rock(FirstShake)) + 16 * MathF.Abs(Rock(SecondShake)) + 110 * swing));
        _closedLid.MotionScale = new Vector2(1, 1 - 0.6f * swing);
        _openLid.MotionScale = new Vector2(1, 0.6f + 0.4f * Ease.OutBack.At(Share(Opens + SwingSeconds, 0.25f), 3));
    }

    private void PoseLight()
    {
        var light = Share(Opens, 0.15f) * (1 - Math.Min(_left / LeaveSeconds, 1));
        _rays.MotionAlpha = light;
        _glow.MotionAlpha = MathF.Max(light, 0.5f * MathF.Abs(Rock(SecondShake)));
        _rays.MotionAngle = _time > 0 ? _time * 15 % 360 : 0;
        _rays.MotionScale = new Vector2(0.4f + 0.6f * Ease.OutCubic.At(Share(Opens, 0.5f)));
        var flash = Share(Opens, 0.4f);
        _flash.MotionAlpha = flash > 0 ? 1 - flash : 0;
        _flash.MotionScale = new Vector2(0.3f + flash);
    }

    /// <summary>Coins and stars fly off in a fan, each at its own speed, and fade.</summary>
    private void PoseShot(RectTransform shot, int index)
    {
        var share = Share(Opens + 0.03f * (index % 4), 0.9f + 0.1f * (index % 3));
        shot.SceneObject.Active = share is > 0 and < 1;
        var (sin, cos) = MathF.SinCos(AngleOfShot(index) * MathF.PI / 180);
        shot.MotionOffset = new Vector2(-sin, cos) * Unit * (40 + (330 + index * 37 % 130) * Ease.OutCubic.At(share));
        shot.MotionAlpha = 1 - share * share * share;
    }

    private void PosePrize(RectTransform prize, int index)
    {
        var start = StartOf(index);
        var (share, rest) = (Share(start, FlightSeconds), Share(start + FlightSeconds, 1));
        var way = Mouth * Unit - prize.AnchoredPosition;
        var hover = MathF.Sin(_time * (2.1f + 0.23f * index) + index) * 8 * rest;
        prize.MotionOffset = way * (1 - Ease.OutCubic.At(share)) + new Vector2(0, 60 * Unit * MathF.Sin(share * MathF.PI) + hover);
        prize.MotionScale = new Vector2(0.3f + 0.7f * Ease.OutBack.At(share, 2.4f));
        prize.MotionAlpha = share > 0 ? 1 : 0;
    }

    private static float StartOf(int prize) => FirstPrize + prize * BetweenPrizes;

    /// <summary>Goes from 0 to 1 in the given seconds.</summary>
    private float Share(float from, float seconds) =>
        float.IsNegativeInfinity(_time) ? from <= 0 ? 1 : 0 : Math.Clamp((_time - from) / seconds, 0, 1);

    private float Hop(float from) => MathF.Sin(Share(from, ShakeSeconds) * MathF.PI);
    private float Rock(float from) => MathF.Sin(Share(from, ShakeSeconds) * 3 * MathF.Tau) * (1 - Share(from, ShakeSeconds));

    /// <summary>1 at its moment, then swings out.</summary>
    private float Spring(float from) => _time < from ? 0 : MathF.Exp(-9 * (_time - from)) * MathF.Cos(20 * (_time - from));
}
