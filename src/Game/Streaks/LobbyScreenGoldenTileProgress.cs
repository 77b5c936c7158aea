using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Streaks;

/// <summary>How far the player is with the golden tiles. Without that quest it stays away.</summary>
public sealed class LobbyScreenGoldenTileProgress : Component
{
    public LobbyScreenGoldenTileProgress() => new SceneObject("golden tiles", new RectTransform()).With(this);

    public void Initialize() => TryInitializeGoldenTileUI();
    public void TryInitializeGoldenTileUI() => Deactivate();
    public void Deactivate() => SceneObject.Active = false;
}
