using System.Reflection;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class IslandLookTests
{
    [Fact]
    public void AnAreaHasItsOwnPictureForEachHour()
    {
        using var host = new GameHost();
        var looks = typeof(IslandLook).GetProperties(BindingFlags.Public | BindingFlags.Static).Select(static look => (IslandLook)look.GetValue(null)!).ToList();
        Assert.Distinct(looks.Concat(looks.ConvertAll(static look => look.AtDusk)).Select(static look => AreaLand(look, 400, Group(0, 0), horizon: 0.5f).GetInChildren<Image>(includeInactive: true)!.Sprite));
    }
}
