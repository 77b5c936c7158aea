using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>As the page comes into sight, all of it finds its place: the island grows, and what stands at the edges comes from outside.</summary>
public sealed partial class LobbyScreenLifeSystem
{
    private const float ArrivalSeconds = 0.42f, IslandFrom = 0.75f, EdgesFrom = 1.3f, Aside = 420;

    /// <summary>Whatever stands farther from the middle comes from the side.</summary>
    private const float Beside = 250;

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
        foreach (var part in LooseParts)
            PartMotion.Of(part).Offset(Vector2.Zero, ArrivalSeconds).From(new Vector2(0, SceneObject.MiddleOf(part).Y < 0 ? -Aside : Aside)).Ease(Ease.OutBack, 1).Delay(EdgesAreSeen);
    }

    private IEnumerable<SceneObject> LooseParts => widgets.Select(static widget => widget.SceneObject).Where(static widget => widget.Active).Append(playButton.SceneObject);

    /// <summary>The island is seen already, and stays. All else comes from outside the window, at one pace: so nothing runs into its neighbour.</summary>
    private void GatherRoundIsland()
    {
        // The feast has told its name.
        _greetedArea = _areaText.LocalizedKey;
        var way = GameHost.Current.Part<CanvasRenderer>().ScreenUnits / 2;
        foreach (var edge in _edges)
        {
            foreach (var part in edge)
                ComeFromOutside(part);
        }
        foreach (var part in LooseParts)
            ComeFromOutside(part);
        if (UIContainer.Instance is not { } lobby)
            return;
        if (lobby.currencyVisualizerContainer is CurrencyVisualizerContainer strip)
        {
            strip.ActivatePassiveMode().Complete();
            strip.ActivateDisplayMode();
        }
        if (lobby.menuManager.menuScreen is { } menu)
            Come(menu.Bar, new(0, -way.Y));

        void ComeFromOutside(SceneObject part)
        {
            var place = SceneObject.MiddleOf(part);
            Come(part, MathF.Abs(place.X) > Beside ? new(MathF.CopySign(way.X, place.X), 0) : new(0, MathF.CopySign(way.Y, place.Y)));
        }

        static void Come(SceneObject part, Vector2 from)
        {
            if (part.Active)
                PartMotion.Of(part).Offset(Vector2.Zero, ArrivalSeconds).From(from).Ease(Ease.OutCubic);
        }
    }
}
