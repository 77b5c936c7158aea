using Nelvora.Core.StartUp;
using Nelvora.Game.Persistence;
using Nelvora.Game.StartUp;

namespace Nelvora.Desktop.Tests;

public sealed class LoadOrderTests
{
    /// <summary>Two at one place would load in an order that nobody chose.</summary>
    [Fact]
    public void EachOldModelOfTheWholeGameLoadsAtItsOwnPlace()
    {
        ReflectionUtility.Register(GameParts.All);
        var shared = LoadLegacyDataCommand.Holders().GroupBy(static holder => holder.Mark.Place, static holder => holder.Holder.Name).Where(static place => place.Count() > 1);
        Assert.Empty(shared.Select(static place => $"{place.Key}: {string.Join(", ", place)}"));
    }
}
