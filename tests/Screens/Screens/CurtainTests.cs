/*
 * Runs the container's curtain through closing and opening and checks its timing, its cover, its
 * glitter and its pattern. CloseCurtain and OpenCurtain return at once, and the curtain moves only
 * while the host runs. The configuration is one shared instance, so each test writes the values it
 * depends on before it closes the curtain.
 */
using Modules.UI.Curtain.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.Tests.Screens;

public sealed class CurtainTests : ScreensFixture
{
    private static CurtainConfigDataModel Config => CurtainConfigData.Instance.model;

    [Theory]
    [InlineData(0, "Wings", 1, 1)]
    [InlineData(1, "Cut", 0.1f, 0.1f)]
    [InlineData(2, "Moving", 0.24f, 0.26f)]
    [InlineData(6, "Moving", 0.24f, 0.26f)]
    [InlineData(2, "Moving", 0.38f, 0.58f, 3)]
    public void TheConfiguredCurtainCoversTheScreenAndGoes(int type, string area, float closes, float opens, int announced = 0)
    {
        Config.curtainType = type;
        // With 0 this announces an empty sequence. Three coins lengthen the closing from 0.24 to
        // 0.38 and the opening from 0.26 to 0.58.
        Container.GetCurtain().Announce(Enumerable.Repeat(Pieces.Picture("coin"), announced));
        var closing = Container.GetCurtain().CloseCurtain();
        // The two runs enclose the expected moment: a closing of 0.24 must still be active at 0.19
        // and be over at 0.29.
        Host.Run(closes - 0.05f);
        Assert.True(closing.IsActive);
        Host.Run(0.1f);
        Assert.False(closing.IsActive);
        Assert.Equal(1, AlphaOf(area));
        // The finished cover must not be cut by an oval mask that is still switched on.
        Assert.DoesNotContain(Host.World.FindAll<Mask>(), static mask => mask is { IsActiveAndEnabled: true, Oval: not null });
        var opening = Container.GetCurtain().OpenCurtain();
        Host.Run(opens + 0.05f);
        Assert.Equal((false, 0), (opening.IsActive, AlphaOf(area)));
    }

    [Fact]
    public void ACurtainAlsoMovesWhileTheGameStandsStill()
    {
        Config.curtainType = 1;
        // This stops the game's time. The closing of 0.1 can then end within 0.2 only if the
        // curtain doesn't depend on that scale.
        Host.Clock.Scale = 0;
        var closing = Container.GetCurtain().CloseCurtain();
        Host.Run(0.2f);
        Assert.False(closing.IsActive);
    }

    [Fact]
    public void NothingGlittersOverAHoleWhereNothingHovers()
    {
        Config.curtainType = 2;
        Container.GetCurtain().Announce([Pieces.Picture("coin")]);
        Assert.True(GlittersWhenClosed());
        // A level that couldn't be loaded: the way back begins before the curtain has opened.
        Container.GetCurtain().OpenCurtain();
        // The announcement counted for the first closing only. No time has passed since the
        // opening began, so whatever the first closing left behind would show up here.
        Assert.False(GlittersWhenClosed());
    }

    [Theory]
    [InlineData(1, "curtain/stars", "curtain/holes", true)]
    [InlineData(-1, "curtain/stars", "curtain/holes", false)]
    [InlineData(0, "curtain/slantedStars", "curtain/slantedHoles", true)]
    public void ThePatternFollowsTheConfiguration(int background, string first, string second, bool moves)
    {
        (Config.curtainType, Config.movingBackgroundType, Config.isBackGroundMovementOn, Config.centerImageType) =
            (2, background, moves, moves ? 3 : -1);
        Container.GetCurtain().CloseCurtain();
        Host.Run(1);
        var pattern = Area("Moving").Find("Ground/Pattern")!.Get<Image>()!;
        // Either picture of the pair will do. A background of -1 expects the same pair as 1, but
        // standing still.
        Assert.Contains(pattern.Sprite!.Name, (string[])[first, second]);
        Assert.Equal(moves, pattern.TileOffset.X > 0);
        // The same flag also chose the centre image above, 3 or -1, so it decides here whether the
        // logo is there.
        Assert.Equal(moves, Area("Moving").Find("Logo/logo")!.Active);
    }

    /// <summary>
    /// A second is longer than the slowest closing tested above, so this reads the covered state.
    /// </summary>
    private bool GlittersWhenClosed()
    {
        Container.GetCurtain().CloseCurtain();
        Host.Run(1);
        return Area("Moving").GetInChildren<ParticleSystem>() != null;
    }

    private float AlphaOf(string name) => Area(name).Get<CanvasGroup>()!.Alpha;
    private SceneObject Area(string name) => Container.GetCurtain().SceneObject.Find(name)!;
}
