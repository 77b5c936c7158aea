/*
 * Checks how a level plan written as text becomes level data, and how that data reaches the level
 * list and the floor. Compose puts a drawing under a small fixed plan, parses it with
 * LevelPlanFile and hands it to LevelComposer. Mistakes come back as a FormatException, while
 * things that merely find no room are left out and told in _remarks. Hints land in the same list,
 * so tests that look for real trouble drop the lines that begin with "hint".
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Modules.HoleGame.Runtime.Data.Layout;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Composing;
using Nelvora.Game.HoleGame.Floor;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Tests.HoleGame;

public sealed class DrawingTests : IDisposable
{
    private readonly GameHost _host = new();
    private readonly List<string> _remarks = [];

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// The drawing is appended to the plan, so a case can open another section with map, locks or
    /// over; the second map brings a second @. Numbers are checked alone and together: 999x999 is a
    /// valid size, but makes more than 1000 things. The empty case becomes a lone pond, which
    /// leaves the duck of the goals missing.
    /// </summary>
    [Theory]
    [InlineData("", "there is no duck to be found")]
    [InlineData("dukc 1,1", "there is no \"dukc\" to be swallowed")]
    [InlineData("duck", "it needs a place, like 2.5,4")]
    [InlineData("duck 1,1 to", "it needs a place, like 2.5,4")]
    [InlineData("duck 1,one", "\"one\" is no number")]
    [InlineData("duck 1,1 block 3", "\"3\" is no size, like 3x2")]
    [InlineData("duck 1,1 ring", "something is missing after \"ring\"")]
    [InlineData("duck 1,1 sideways", "\"sideways\" means nothing here")]
    [InlineData("duck 1,1 x0", "\"0\" must be from 1 to 1000")]
    [InlineData("duck 1,1 to 3,1 every 0", "\"0\" must be from 0.01 to 1000")]
    [InlineData("duck 1,1 ring 0.4 apart NaN", "\"NaN\" must be from 0.01 to 1000")]
    [InlineData("duck 1,1 block 99999x99999", "\"99999\" must be from 1 to 1000")]
    [InlineData("duck 1,1 pile 999x999", "these are more than 1000 things")]
    [InlineData("duck 1,1 spiral 1000 every 0.01", "these are more than 1000 things")]
    [InlineData("duck 1,1\nmap\n@", "the map needs one @")]
    [InlineData("lay carpet 1,1", "there is no ground called \"carpet\"")]
    [InlineData("duck 1,1\nbanana 2,1", "who looks for a duck is led astray by a banana")]
    [InlineData("duck 1,1\npotion 1.5,1", "whoever wants the duck can't avoid the potion")]
    [InlineData("duck 1,1\ngum 1.5,1", "whoever wants the duck can't avoid the gum")]
    [InlineData("duck 1,1\nlocks\nA 8", "\"A 8\" is no lock")]
    [InlineData("duck 1,1\nlocks\nC 8 duck gives 4", "\"C 8 duck gives 4\" is no lock")]
    [InlineData("duck 1,1\nover\nx", "'x' means nothing over a floor")]
    public void MistakesInADrawingAreReported(string drawing, string error) =>
        Assert.Contains(error, Assert.Throws<FormatException>(() => Compose(drawing.Length == 0 ? "lay pond 1,1" : drawing)).Message);

    /// <summary>Designers copy it to begin with.</summary>
    [Fact]
    public void TheFirstLevelOfTheGuideIsWhole()
    {
        // Index 3 is the inside of the second fenced block: 0 is the text before the first, 1 the
        // first block and 2 the text between them. Another block put before it in the guide would
        // make this read the wrong one.
        var plan = File.ReadAllText(Guide()).Split("```")[3];
        Assert.NotEmpty(new LevelComposer(new ItemContentProvider(_host).Items).Compose(LevelPlanFile.Parse(plan), 1, _remarks).Board);
        Assert.Empty(_remarks);
    }

    [Fact]
    public void ADrawingStandsWhereItIsDrawn()
    {
        var level = Compose("""
            // two layers, seen again beyond the middle
            gift 0.5,0 pile 2x2 mirror 2
            duck 1,2 to 3,2 x3 along
            lay road 2,1 size 3x0.5 turn 90
            """);
        // A pile has 4 gifts below and 1 on top, and the mirror doubles that to 10 with 2 on top.
        // It mirrors at column 2, where X is 0, so the places cancel out in the sum.
        Assert.Equal(10, PlacesOf(level, "gift").Count);
        Assert.Equal(2, PlacesOf(level, "gift").Count(place => place.Y > 0.5f));
        Assert.Equal(0, PlacesOf(level, "gift").Sum(place => place.X), 0.1f);
        var start = new Vector3(level.SpawnPosition.X, 0, level.SpawnPosition.Y);
        // The @ is at column 2 and row 3, the ducks at columns 1 to 3 of row 2, so they stand -1,
        // 0 and 1 cells aside and one cell farther along Z. Both lists are rounded to a tenth of a
        // unit, since floats seldom match exactly.
        Assert.Equal(
            ((float[])[-1, 0, 1]).Select(column => Vector3.Round((start + new Vector3(column, 0, 1) * ModularSurfaceConst.UnitSize) * 10)),
            PlacesOf(level, "duck").Select(place => Vector3.Round(place * 10)));
        Assert.Equal(("road", 90), (level.ModularSurfaceData!.Rugs![0].Name, level.ModularSurfaceData.Rugs[0].Turn));
        Assert.DoesNotContain(_remarks, static remark => !remark.StartsWith("hint"));
    }

    /// <summary>A bear with its arms spread is wider than deep, but its face is still in front.</summary>
    [Fact]
    public void ItemsWithAFaceTurnItToTheMiddle()
    {
        HoleGameLevelDataElement[] bears = [.. Compose("duck 1,1\nteddy 1,1 ring 0.9 x4 inward").Board.Where(static element =>
            (string)element.Configurations![0]["itemId"]! == "teddy")];
        // The four stand evenly on a ring, so their average is its middle. The face looks along -Z
        // before the turn, and a dot product of 1 means that it points right at the middle.
        var middle = bears.Aggregate(Vector3.Zero, static (sum, bear) => sum + bear.Coordinates) / 4;
        Assert.All(bears, bear =>
            Assert.Equal(
                1,
                Vector3.Dot(Vector3.Transform(-Vector3.UnitZ, Angles.Turn(bear.Rotation)), Vector3.Normalize(middle - bear.Coordinates)),
                0.01f));
    }

    /// <summary>The line with "first" may be anywhere in the plan, and still has priority.</summary>
    [Fact]
    public void FirstThingsReplaceTheCookiesAroundTheStart()
    {
        Assert.Equal(12, PlacesOf(Compose("duck 1,1"), "cookie").Count);
        // The pears stand at columns 1.6, 1.8, 2, 2.2 and 2.4. The third takes the apple's place,
        // although the apple comes earlier in the plan.
        var level = Compose("apple 2,2.4\nduck 1,1\nfirst pear 1.6,2.4 to 2.4,2.4 x5");
        Assert.Equal((0, 5, 0), (PlacesOf(level, "cookie").Count, PlacesOf(level, "pear").Count, PlacesOf(level, "apple").Count));
    }

    [Fact]
    public void ThingsWithoutRoomAreReported()
    {
        var level = Compose("duck 1,1\ncar 2,1\napple 1,1 to 3,1 x5\nball 9,1\ncastle^3 3,3");
        // The apples would stand at columns 1, 1.5, 2, 2.5 and 3; the duck has the first place and
        // the car the third. Of the three castles on top of each other the highest is left out.
        Assert.Equal((3, 2), (PlacesOf(level, "apple").Count, PlacesOf(level, "castle").Count));
        Assert.Equal(
            [
                "apple 1,1 to 3,1 x5: 1 of 5 find their place taken by a duck, and stay away",
                "apple 1,1 to 3,1 x5: 1 of 5 find their place taken by a car, and stay away",
                "ball 9,1: 1 of 1 would stand in the water, and stay away",
                "castle^3 3,3: 1 of 1 would stand higher than the hole reaches, and stay away",
            ],
            _remarks.Where(static remark => !remark.StartsWith("hint")));
    }

    /// <summary>An icecream looks like a cupcake, and also like a lollipop.</summary>
    [Fact]
    public void AThingInSeveralGroupsIsConfusedWithAllOfThem() =>
        Assert.All(
            (string[])["cupcake", "lollipop"],
            static other => Assert.Equal(("icecream", other), Lookalikes.Find(["icecream"], ["duck", other])));

    /// <summary>The order in which they are composed doesn't matter.</summary>
    [Fact]
    public void LevelsArePlayedInTheOrderOfTheirNumbers()
    {
        var folder = Directory.CreateTempSubdirectory("levels").FullName;
        var list = Path.Combine(folder, "catalogue.json");
        File.WriteAllText(list, """{"levelData": []}""");
        // Entered out of order on purpose. Sorting the names as text would put Level_12 before
        // Level_3.
        foreach (var number in (int[])[1, 12, 3])
            LevelList.Enter(folder, number, Compose("duck 1,1"), isBonus: false);
        Assert.Equal(
            ["Level_1", "Level_3", "Level_12"],
            JObject.Parse(File.ReadAllText(list)).SelectTokens("$..levelId").Select(static id => (string)id!));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Levels that were saved before grounds could be drawn keep their random ones.</summary>
    [Fact]
    public void AnOlderFloorKeepsItsRugs()
    {
        using var stage = new CarryingStage();
        // The text names no rugs, so they are strewn by chance from the seed.
        var floor = JsonConvert.DeserializeObject<ModularSurfaceData>(
            """{"rows": 60, "columns": 60, "material_surface_id": "grass", "addons_seed": 3}""")!;
        floor.SelectedCells = ModularSurfaceData.Default().SelectedCells;
        stage.Configuration.AddRemoteSurfaceMaterial(ItemContentProvider.FindSurface("grass")!);
        Assert.InRange(CountRugs(), 50, 70);
        floor.Rugs = [new LaidRug { Name = "pond", Points = [0, 0], Width = 4, Length = 4 }];
        // The drawn pond replaces the random rugs. If it were merely added to them, or the floor
        // laid before stayed, more than fifty would be counted.
        Assert.Equal(1, CountRugs());

        int CountRugs()
        {
            stage.Floor.SetSurface(null, 0, floor, default);
            stage.Host.RunFrame(0.02f);
            return stage.Floor.SceneObject.GetAllInChildren<PieceRenderer>(includeInactive: true)
                .Select(static piece => piece.SceneObject)
                .Count(static made => made.Name is "planks" or "pond" or "plaza" || made.Name.EndsWith(" cloth"));
        }
    }

    private HoleGameLevelData Compose(string drawing)
    {
        // The empty last line ends the text with a line break, so that the drawing begins on a
        // line of its own.
        const string plan = """
            name Pond
            floor grass  // a remark
            goals duck

            map
            .....
            .....
            .....
            ..@..

            drawing

            """;
        return new LevelComposer(new ItemContentProvider(_host).Items).Compose(LevelPlanFile.Parse(plan + drawing), 1, _remarks);
    }

    /// <summary>
    /// The compiler fills in the path of this source file. GetFullPath treats it as a folder, so
    /// the first ".." takes away the file name and the other three lead up from HoleGame to the
    /// folder that holds both tests and docs.
    /// </summary>
    private static string Guide([CallerFilePath] string own = "") => Path.GetFullPath("../../../../docs/levels.md", own);

    /// <summary>
    /// The id is read from an element's first configuration, so the elements of the board need one.
    /// The order of the board is kept, and the comparison of the ducks relies on it.
    /// </summary>
    private static List<Vector3> PlacesOf(HoleGameLevelData level, string id) =>
        [.. level.Board.Where(element => (string)element.Configurations![0]["itemId"]! == id).Select(static element => element.Coordinates)];
}
