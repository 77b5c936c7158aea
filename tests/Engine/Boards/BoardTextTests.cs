/*
 * Sets short texts as BoardText and checks the order and the centring of the letters. Letters puts
 * the text into the host's world and reads back the child objects, one for each letter, with mesh
 * shape and local X.
 */
using Nelvora.Engine.Boards;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Tests.Boards;

public sealed class BoardTextTests : IDisposable
{
    private readonly GameHost _host = new();

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData("Size 3", true)]
    [InlineData("الحجم 3", false)]
    public void ANumberStandsWhereItIsRead(string words, bool isOnTheRight)
    {
        // The digit set alone gives the shape that is looked for in the longer text.
        var number = Letters("3")[0];
        var letters = Letters(words).OrderBy(static letter => letter.Place).ToList();
        Assert.Equal(number.Shape, (isOnTheRight ? letters[^1] : letters[0]).Shape);
        // Places at equal distances left and right of zero, such as -2 and 2, add up to 0, so the
        // text is centred.
        Assert.Equal(0, letters[0].Place + letters[^1].Place, 1f);
    }

    private List<(string Shape, float Place)> Letters(string words)
    {
        var text = new SceneObject("text");
        text.Add(new BoardText { Value = words });
        _host.World.Add(text);
        return [
            .. Enumerable.Range(0, text.ChildCount)
                .Select(text.Child)
                .Select(static letter => (letter.Get<BoardMesh>()!.Shape!, letter.Transform.LocalPosition.X))];
    }
}
