/*
 * Checks that a limit of 4, which falls inside the emoji's surrogate pair, keeps just three
 * letters.
 */
using Nelvora.Engine.Canvases;

namespace Nelvora.Engine.Tests.Canvases;

public class TextFieldTests
{
    [Theory]
    [InlineData(4, "Mia")]
    [InlineData(5, "Mia🙂")]
    public void AnEmojiThatHasNoRoomIsLeftOutWhole(int room, string kept) =>
        Assert.Equal(kept, new TextField { Label = new Text(), MaxLength = room, Value = "Mia🙂!" }.Value);
}
