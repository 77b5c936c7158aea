using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Motion;

/// <summary>Sends its object along a path.</summary>
public sealed class PathTween : Component
{
    private Tween<float>? _tween;

    public required MotionPath Path { get; set; }
    public float Seconds { get; set; } = 1;
    public Ease Ease { get; set; } = Ease.OutQuad;

    /// <summary>If false, the motion waits for <see cref="Play"/>.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Created when it is first needed.</summary>
    public Movement Tween => _tween ??= Create();

    public void Play() => Tween.IsPaused = false;

    protected override void OnStart()
    {
        if (PlaysAtOnce)
            Play();
    }

    private Tween<float> Create()
    {
        var tween = Transform.Along(Path, Seconds).Ease(Ease);
        tween.IsPaused = true;
        return tween;
    }
}
