using System.Numerics;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>As the page comes into sight, all of it finds its place: the island grows, and what stands at the edges comes from outside.</summary>
public sealed partial class LobbyScreenLifeSystem
{
    private const float ArrivalSeconds = 0.42f, IslandFrom = 0.75f, EdgesFrom = 1.3f, Aside = 420;

    /// <summary>What lies over the lobby opens from the middle.</summary>
    private const float IslandIsSeen = 0.2f, EdgesAreSeen = 0.36f;

    public override void Arrive()
    {
        PartMotion.Of(backgroundContainer).Scale(1, ArrivalSeconds).From(new Vector2(IslandFrom)).Ease(Ease.OutBack).Delay(IslandIsSeen);
        foreach (var edge in _edges)
        {
            if (edge.Active)
                PartMotion.Of(edge).Scale(1, ArrivalSeconds).From(new Vector2(EdgesFrom)).Ease(Ease.OutBack, 1).Delay(EdgesAreSeen);
        }
        foreach (var part in widgets.Select(static widget => widget.SceneObject).Where(static widget => widget.Active).Append(playButton.SceneObject))
            PartMotion.Of(part).Offset(Vector2.Zero, ArrivalSeconds).From(new Vector2(0, SceneObject.MiddleOf(part).Y < 0 ? -Aside : Aside)).Ease(Ease.OutBack, 1).Delay(EdgesAreSeen);
    }
}
