using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Presentation.Theme;

/// <summary>
/// A present that falls into its place, shakes and bursts open. A friend who hides in it looks out, and its prizes fly in an arc to their places and
/// land there. All positions depend only on the time.
/// </summary>
public sealed partial class Present : Component, IEachFrame
{
    private const float Falls = 0.12f, Lands = 0.4f, Shakes = 0.5f, ShakeSeconds = 0.36f,
        Opens = 0.95f, LidSeconds = 0.7f, RiseSeconds = 1, LookOut = Opens + 0.08f;
    private const float FlightSeconds = 0.55f, BetweenPrizes = 0.11f, AllPrizes = 0.55f, BowHeight = 330;

    private readonly List<RectTransform> _prizes = [];
    private readonly List<RectTransform> _last = [];
    private float _time;

    /// <summary>Balloons first take the lid out of the way.</summary>
    private float FirstPrize => Opens + (_balloons == null ? 0.05f : 0.45f);

    /// <summary>Opens the present from the beginning. The prizes stay in their row, and are invisible until it is their turn.</summary>
    public void Open(IEnumerable<SceneObject> prizes)
    {
        _prizes.Clear();
        _prizes.AddRange(prizes.Select(Placing.RectOf));
        _time = 0;
        Pose();
    }

    /// <summary>Makes the part appear when the last prize has landed. A player who knows where it will be may tap there earlier.</summary>
    public SceneObject LastComes(SceneObject part)
    {
        _last.Add(Placing.RectOf(part));
        Pose();
        return part;
    }

    public void EachFrame()
    {
        var before = _time;
        _time += GameHost.Current.Clock.Delta;
        if (Passes(Lands))
        {
            Sound(SoundFxType.BoxWiggleCreate);
            _dust.Play();
        }
        if (Passes(Shakes))
            Sound(SoundFxType.BoxWiggleChains);
        if (Passes(Opens))
        {
            Sound(SoundFxType.GiftSound);
            Array.ForEach(_paper, static paper => paper.Play());
            // All figures around the present leap for joy.
            SceneObject.Parent?.GetAllInChildren<Breathing>().ForEach(static friend => friend.Play(Act.Rejoice, 1));
        }
        Pose();

        bool Passes(float moment) => before < moment && _time >= moment;
    }

    private static void Sound(SoundFxType effect) => SoundManager.Instance?.PlaySoundFx(effect, 0, isLooping: false);

    private void Pose()
    {
        var (isOpen, shake) = (_time >= Opens, Share(Shakes, ShakeSeconds));
        // The present squashes when it lands and before it bursts open, and then swings until it is still.
        var stretch = -0.2f * Spring(Lands) + (isOpen ? 0.2f * Spring(Opens) : -0.16f * Share(Opens - 0.12f, 0.12f));
        var fall = Ease.InQuad.At(Share(Falls, Lands - Falls));
        _shadow.MotionAlpha = fall;
        _shadow.MotionScale = new Vector2(0.5f + 0.5f * fall);
        _whole.MotionOffset = new Vector2(0, 1500 * (1 - fall) + 26 * MathF.Sin(shake * MathF.PI));
        _whole.MotionScale = new Vector2(1 - stretch * 0.6f, 1 + stretch);
        _whole.MotionAngle = 6 * MathF.Sin(shake * 3 * MathF.Tau) * (1 - shake);
        var flash = Share(Opens, 0.45f);
        _flash.MotionAlpha = isOpen ? 1 - flash : 0;
        _flash.MotionScale = new Vector2(0.4f + flash);
        Placing.RectOf(Shine).MotionAlpha = flash;
        PoseLid();
        for (var i = 0; i < _hidden.Length; i++)
            PoseHidden(_hidden[i], Share(LookOut + i * 0.12f, 0.45f));
        var pause = MathF.Min(BetweenPrizes, AllPrizes / Math.Max(_prizes.Count, 1));
        for (var i = 0; i < _prizes.Count; i++)
            PosePrize(_prizes[i], FirstPrize + i * pause);
        var comes = Share(FirstPrize + Math.Max(_prizes.Count - 1, 0) * pause + FlightSeconds, 0.35f);
        foreach (var last in _last)
        {
            last.MotionAlpha = comes > 0 ? 1 : 0;
            last.MotionScale = new Vector2(Ease.OutBack.At(comes));
        }
    }

    /// <summary>
    /// Moves the lid: it flies aside, out of the way of the prizes, turns over and lands behind the box, or balloons carry it away. A hat
    /// has no lid, and only changes its picture.
    /// </summary>
    private void PoseLid()
    {
        if (_lid is not { } lid)
        {
            _closed.Active = _time < Opens;
            _open.Active = _time >= Opens;
            return;
        }
        if (_balloons != null)
        {
            var rise = Share(Opens, RiseSeconds);
            // The balloons don't follow when the box is stretched or squeezed.
            _balloons.MotionScale = Vector2.One / _whole.MotionScale;
            lid.MotionOffset = new Vector2(150 * MathF.Sin(rise * 5), 3000 * rise * rise);
            lid.MotionAngle = 9 * MathF.Sin(rise * 9);
            return;
        }
        var way = Share(Opens, LidSeconds);
        var bounce = Spring(Opens + LidSeconds);
        var isBehind = way > 0.5f;
        if (isBehind != (lid.SceneObject.SiblingIndex == 0))
            lid.SceneObject.SiblingIndex = isBehind ? 0 : int.MaxValue;
        lid.MotionOffset = new Vector2(0, LidRises * way) + 4 * way * (1 - way) * new Vector2(210, 540);
        lid.MotionScale = new Vector2(1 + 0.08f * bounce, 1 - 0.16f * bounce) * float.Lerp(1, LidShare, way);
        lid.MotionAngle = (LidLeans - 360) * way;
    }

    private static void PoseHidden(RectTransform one, float share)
    {
        one.SceneObject.Active = share > 0;
        one.MotionOffset = new Vector2(0, -210 * (1 - Ease.OutBack.At(share, 2.6f)));
        one.MotionScale = new Vector2(0.5f + 0.5f * share);
    }

    private void PosePrize(RectTransform prize, float start)
    {
        var share = Share(start, FlightSeconds);
        prize.MotionAlpha = share > 0 ? 1 : 0;
        if (share < 1 && prize.SceneObject.Parent is { } row)
        {
            var way = row.MiddleOf(_mouth) - (row.MiddleOf(prize.SceneObject) - prize.MotionOffset);
            prize.MotionOffset = way * (1 - share) + new Vector2(0, 4 * BowHeight * share * (1 - share));
            prize.MotionScale = new Vector2(0.3f + 0.7f * MathF.Min(share * 1.5f, 1));
            prize.MotionAngle = MathF.Sign(way.X) * 40 * (1 - share);
            return;
        }
        var weight = Spring(start + FlightSeconds);
        prize.MotionOffset = new Vector2(0, -34 * weight);
        prize.MotionAngle = 0;
        prize.MotionScale = new Vector2(1 + 0.14f * weight, 1 - 0.22f * weight);
    }

    /// <summary>Goes from 0 to 1 in the given seconds.</summary>
    private float Share(float from, float seconds) => Math.Clamp((_time - from) / seconds, 0, 1);

    /// <summary>1 at its moment, then swings out.</summary>
    private float Spring(float from) => _time < from ? 0 : MathF.Exp(-8 * (_time - from)) * MathF.Cos(19 * (_time - from));
}
