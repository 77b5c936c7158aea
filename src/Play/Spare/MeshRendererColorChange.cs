using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Engine.Motion;

namespace Modules.HoleGame.Runtime.Tutorials.View;

/// <summary>Lets a script point out a thing on the board by its colour.</summary>
public sealed class MeshRendererColorChange(BoardMesh? meshRenderer, Color fromColor, Color toColor, float duration) : Component
{
    public Task ChangeToColor() => ChangeColor(fromColor, toColor);
    public Task ReverseColor() => ChangeColor(toColor, fromColor);

    private async Task ChangeColor(Color from, Color to)
    {
        if (meshRenderer != null)
            await Move.Value(0, 1, duration, share => meshRenderer.Tint = Color.Lerp(from, to, share)).For(SceneObject);
    }
}
