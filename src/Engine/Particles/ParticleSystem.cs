/*
 * Simulates and draws a set of short-lived sprites from fixed settings. Play sends the burst and
 * opens the sending phase; each frame then sends what the rate asks for, moves the particles and
 * removes those whose life is over. Draw only reads the list and derives size and alpha from the
 * age. Enabling the component starts it if PlaysAtOnce is set, and disabling it clears the
 * particles.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Particles;

/// <summary>Confetti, sparks, dust: many small pictures that fly for a while.</summary>
public sealed class ParticleSystem(ParticleSettings settings) : Graphic, IEachFrame
{
    private struct Particle
    {
        public Vector2 Place, Speed;
        public float Age, Life, Size, Turn, TurnSpeed;
        public Color Color;
        public Sprite Sprite;
    }

    private readonly List<Particle> _particles = [];
    /// <summary>
    /// _owed keeps the fraction of a particle that a frame couldn't send. At 50 per second and 60
    /// frames, the first frame owes 0.83 and sends none; the second owes 1.67, sends one and keeps
    /// 0.67.
    /// </summary>
    private float _time, _owed;

    public bool PlaysAtOnce { get; set; } = true;
    public float PlaySpeed { get; set; } = 1;
    public bool IsSending { get; private set; }

    /// <summary>Something is still to be seen.</summary>
    public bool IsAlive => IsSending || _particles.Count > 0;
    public float Duration => settings.Duration;
    /// <summary>
    /// Raised by EachFrame when sending is over and the last particle has died. After Stop with
    /// clear nothing is alive, so the next frame returns early and doesn't raise it.
    /// </summary>
    public event Action? Finished;

    public void Play()
    {
        // Particles still in the air stay; only the sending begins again.
        IsSending = true;
        _time = 0;
        _owed = 0;
        Emit(settings.Burst);
    }

    /// <summary>Sends no more particles. Those in the air live on, unless they are cleared.</summary>
    public void Stop(bool clear = false)
    {
        IsSending = false;
        if (clear)
            _particles.Clear();
    }

    public void Emit(int count)
    {
        for (; count > 0; count--)
            _particles.Add(Create(Random.Shared));
    }

    public void EachFrame()
    {
        if (!IsAlive)
            return;
        var seconds = GameHost.Current.Clock.Delta * PlaySpeed;
        // Sending comes first, so new particles already move and age in this frame.
        if (IsSending)
            Send(seconds);
        // Runs backwards, so that removing an entry doesn't shift those still to be visited.
        for (var i = _particles.Count - 1; i >= 0; i--)
        {
            // The list hands out a copy of the struct, so the changed one must be written back.
            var particle = _particles[i];
            if (Step(ref particle, seconds))
                _particles[i] = particle;
            else
                _particles.RemoveAt(i);
        }
        if (!IsAlive)
            Finished?.Invoke();
    }

    protected override void OnEnable()
    {
        if (PlaysAtOnce)
            Play();
    }

    protected override void OnDisable() => Stop(clear: true);

    protected internal override void Draw(Brush brush)
    {
        foreach (var particle in _particles)
        {
            // Stays below 1, since Step drops a particle once its age reaches its life. Create
            // keeps the life at 0.01 or more, so this never divides by zero.
            var share = particle.Age / particle.Life;
            var size = particle.Size * (settings.SizeOverLife?.Evaluate(share) ?? 1);
            // Without a curve, a particle stays full for three quarters of its life and then
            // fades: at a share of 0.9 the factor is 0.4.
            var alpha = (settings.AlphaOverLife?.Evaluate(share) ?? MathF.Min((1 - share) * 4, 1)) * brush.Beside(
                particle.Place, size * MathF.Max(particle.Sprite.Size.X / particle.Sprite.Size.Y, 1));
            var (sin, cos) = MathF.SinCos(particle.Turn * MathF.PI / 180);
            // The size is the height, and the width follows the sprite's shape: an 80 by 40 sprite
            // at size 20 gets halves of 20 and 10.
            var half = particle.Sprite.Size * (size / particle.Sprite.Size.Y / 2);
            var (right, up) =
                (new Vector2(cos, sin) * (particle.Sprite.Stays ? half.X * RectTransform.Reading : half.X), new Vector2(-sin, cos) * half.Y);
            var part = brush.PartOf(particle.Sprite, size / particle.Sprite.Size.Y);
            var color = brush.Pack((particle.Color * Tint).Fade(alpha), settings.Additive);
            // The corners go round the quad. Those towards up take Min.Y, as the texture's y runs
            // the other way.
            brush.Draw(part.Texture,
                (particle.Place - right - up, new Vector2(part.Min.X, part.Max.Y)), (particle.Place - right + up, part.Min),
                (particle.Place + right + up, new Vector2(part.Max.X, part.Min.Y)), (particle.Place + right - up, part.Max), color, color);
        }
    }

    private void Send(float seconds)
    {
        _time += seconds;
        _owed += settings.Rate * seconds;
        Emit((int)_owed);
        _owed -= (int)_owed;
        if (_time >= settings.Duration && !settings.Loops)
            IsSending = false;
    }

    private bool Step(ref Particle particle, float seconds)
    {
        particle.Age += seconds;
        // The power makes drag independent of the frame rate: at 0.5, two steps of half a second
        // leave the same half of the speed as one whole second.
        particle.Speed = particle.Speed * MathF.Pow(settings.Drag, seconds) + settings.Gravity * seconds;
        particle.Place += particle.Speed * seconds;
        particle.Turn += particle.TurnSpeed * seconds;
        return particle.Age < particle.Life;
    }

    private Particle Create(Random random)
    {
        var (sin, cos) = MathF.SinCos(settings.Direction.Pick(random) * MathF.PI / 180);
        // Places spread evenly around the middle: an area 100 wide gives x from -50 to 50. Sprites
        // and Colors need at least one entry each, or the indexing throws.
        return new Particle
        {
            Place = settings.Area * new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f),
            Speed = new Vector2(cos, sin) * settings.Speed.Pick(random),
            Life = MathF.Max(settings.Life.Pick(random), 0.01f),
            Size = settings.Size.Pick(random),
            Turn = settings.Turn.Pick(random),
            TurnSpeed = settings.TurnSpeed.Pick(random),
            Color = settings.Colors[random.Next(settings.Colors.Length)],
            Sprite = settings.Sprites[random.Next(settings.Sprites.Length)],
        };
    }
}
