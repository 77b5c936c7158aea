using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Masters;

/// <summary>What a win pays in the masters mode.</summary>
public readonly record struct CrownContentViewModel(bool IsMultiplierActive, int Crowns)
{
    public static CrownContentViewModel For(bool isCrownMultiplierActive, int retryCount) =>
        isCrownMultiplierActive ? new(true, retryCount switch { 0 => 3, 1 => 2, _ => 1 }) : default;
}

/// <summary>Shows the crowns that the next masters' level pays.</summary>
public sealed class NelvoMasterContentViewController(SceneObject content, SceneObject[] crowns)
{
    public bool IsVisible => content.Active;

    public void Activate(bool hasJoined, CrownContentViewModel viewModel)
    {
        content.Active = hasJoined;
        for (var i = 0; i < crowns.Length; i++)
            crowns[i].Active = i < Math.Max(viewModel.Crowns, 1);
    }

    public void Deactivate() => content.Active = false;
}
