using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.HoleGame.Hole;

/// <summary>
/// Shows the hole's size in front of its rim when a broken-off level goes on. While playing, a flying note tells that the hole has grown.
/// </summary>
public sealed class HoleSizeSign : Component
{
    private const float PopSeconds = 0.35f, ShownSeconds = 1, HideSeconds = 0.2f;

    /// <summary>Cutting the letters takes as long as a frame, so they are made when they are shown, not each time the hole grows.</summary>
    private readonly BoardText _text = new() { Size = 0.6f, IsAwake = true, Rim = Color.Hex("331C82"), Enabled = false };
    private Movement? _show;

    public HoleSizeSign()
    {
        new SceneObject("size").With(this).Add(_text);
        Transform.LocalPosition = new Vector3(0, 0.1f, -2.3f);
        Transform.LocalAngles = new Vector3(60, 0, 0);
        Transform.LocalScale = Vector3.Zero;
    }

    public string Value
    {
        get => _text.Value;
        set => _text.Value = value;
    }

    public void Show()
    {
        _show?.Kill();
        _text.Enabled = true;
        Transform.LocalScale = Vector3.Zero;
        _show = Move.Sequence()
            .Append(Transform.ScaleTo(1, PopSeconds).Ease(Ease.OutBack))
            .AppendInterval(ShownSeconds)
            .Append(Transform.ScaleTo(0, HideSeconds).Ease(Ease.InQuad))
            .AppendCall(() => _text.Enabled = false)
            .For(SceneObject);
    }
}
