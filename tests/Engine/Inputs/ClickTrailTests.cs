/*
 * Checks how a ClickTrail merges two accounts of one mouse button: notes of single presses and
 * releases with their places, and the state that the window reports once per frame. Note feeds the
 * first, Read passes in the second and returns the events that are due. The trail has to hold
 * back, reorder or drop events so that a click counts once, whichever account comes first.
 */
using System.Numerics;
using Nelvora.Engine.Inputs;

namespace Nelvora.Engine.Tests.Inputs;

/// <summary>The window only reports whether the button is down at the end of a frame, and where the mouse is then.</summary>
public class ClickTrailTests
{
    /// <summary>
    /// Every Read passes Later as the mouse's place. An event at Button or Gear therefore got its
    /// place from a note, while Later can also be the fallback.
    /// </summary>
    private static readonly Vector2 Button = new(100, 200), Gear = new(300, 40), Later = new(400, 20);

    private readonly ClickTrail _trail = new();

    [Fact]
    public void AClickWithinAFrameCountsWhereItWas()
    {
        Click();
        // The first read returns nothing, as the window may yet report the press itself. Only the
        // second read hands out the whole click.
        Assert.Empty(Read(isDown: false));
        Assert.Equal([(true, Button), (false, Button)], Read(isDown: false));
        Assert.Empty(Read(isDown: false));
    }

    [Fact]
    public void AButtonIsLetGoWhereItWas_AndNotClickedTwice()
    {
        Click();
        Assert.Equal([(true, Button)], Read(isDown: true));
        Assert.Equal([(false, Button)], Read(isDown: false));
        Assert.Empty(Read(isDown: false));
        Assert.Empty(Read(isDown: false));
    }

    [Fact]
    public void WhereNothingIsKnownTheMouseItselfCounts()
    {
        _trail.Note(isPress: false, Button);
        Assert.Equal([(true, Later)], Read(isDown: true));
        Assert.Equal([(false, Later)], Read(isDown: false));
    }

    [Fact]
    public void AClickThatTheWindowKnewFirstIsNeitherRepeatedNorTheNextOnesPlace()
    {
        Assert.Equal([(true, Later)], Read(isDown: true));
        Assert.Equal([(false, Later)], Read(isDown: false));
        // These notes tell of the click that the window has already reported, so they are
        // swallowed. The next click must then get its own place, Button, and not Later.
        Click();
        Assert.Empty(Read(isDown: false));
        Assert.Empty(Read(isDown: false));
        Click();
        Assert.Equal([(true, Button)], Read(isDown: true));
    }

    /// <summary>For the window, the button was down the whole time, or was released once.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATapRightAfterADragIsNoPartOfIt(bool isHeldLonger)
    {
        _trail.Note(isPress: true, Button);
        Read(isDown: true);
        _trail.Note(isPress: false, Later);
        _trail.Note(isPress: true, Gear);
        if (isHeldLonger)
            Assert.Empty(Read(isDown: true));
        else
            _trail.Note(isPress: false, Gear);
        var all = Read(isHeldLonger).ToList();
        // If the tap was already released above, this is a second release note and must add no
        // event.
        _trail.Note(isPress: false, Gear);
        all.AddRange(Read(isDown: false));
        Assert.Equal([(false, Later), (true, Gear), (false, Gear)], all);
    }

    /// <summary>The press was in another window, and continues there.</summary>
    [Fact]
    public void APressThatTheWindowNeverSeesIsForgotten()
    {
        _trail.Note(isPress: true, Button);
        // After enough reads without the button down, the unmatched press is dropped. The next
        // press then counts at Later, not at the old Button.
        for (var i = 0; i < 20; i++)
            Assert.Empty(Read(isDown: false));
        Assert.False(_trail.IsAhead);
        Assert.Equal([(true, Later)], Read(isDown: true));
    }

    private IReadOnlyList<(bool IsPress, Vector2 Place)> Read(bool isDown) => _trail.Read(isDown, Later);

    private void Click()
    {
        _trail.Note(isPress: true, Button);
        _trail.Note(isPress: false, Button);
    }
}
