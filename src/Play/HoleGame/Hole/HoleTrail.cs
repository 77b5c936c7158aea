using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>What a fast hole leaves behind it.</summary>
public sealed class HoleTrail(Transform hole) : Component, IAfterFrame
{
    private static readonly Color Glow = Color.Hex("FFB13A").Fade(0.75f);

    private BoardTrail? _trail;

    public bool IsShown { get; set; }

    public void AfterFrame()
    {
        if (IsShown)
        {
            _trail ??= GameHost.Current.Part<BoardRenderer>().Effects.AddTrail(Glow, 1.6f, 0.35f);
            _trail.MoveTo(hole.Position with { Y = 0.15f });
        }
        else
            End();
    }

    protected override void OnDisable() => End();

    private void End()
    {
        _trail?.End();
        _trail = null;
    }
}
