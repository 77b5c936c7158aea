using System.Numerics;
using Nelvora.Engine.Inputs;

namespace Nelvora.Engine.Tests.Inputs;

/// <summary>The window tells only where the mouse is at the end of a frame.</summary>
public class ClickTrailTests
{
    private static readonly Vector2 Button = new(100, 200), Later = new(400, 20);

    private readonly ClickTrail _trail = new();

    [Fact]
    public void AClickWithinAFrameCountsWhereItWas()
    {
        Click();
        Assert.Null(_trail.Missed(isSeen: false));
        Assert.Equal((Button, Button), _trail.Missed(isSeen: false));
        Assert.Null(_trail.Missed(isSeen: false));
    }

    [Fact]
    public void AButtonIsLetGoWhereItWas_AndNotClickedTwice()
    {
        Click();
        Assert.Null(_trail.Missed(isSeen: true));
        Assert.Equal(Button, _trail.ReleasedAt(Later));
        Assert.Null(_trail.Missed(isSeen: false));
    }

    [Fact]
    public void WhereNothingIsKnownTheMouseItselfCounts()
    {
        _trail.Note(isPress: false, Button);
        Assert.Equal((Later, Later), (_trail.PressedAt(Later), _trail.ReleasedAt(Later)));
    }

    [Fact]
    public void AClickThatTheWindowKnewFirstIsNeitherRepeatedNorTheNextOnesPlace()
    {
        Click();
        Assert.Equal((Button, Button), (_trail.PressedAt(Later), _trail.ReleasedAt(Later)));
        Assert.Null(_trail.Missed(isSeen: true));
        Assert.Equal((Later, Later), (_trail.PressedAt(Later), _trail.ReleasedAt(Later)));
        Assert.Null(_trail.Missed(isSeen: true));
        Click();
        Assert.Null(_trail.Missed(isSeen: false));
        Assert.Null(_trail.Missed(isSeen: false));
        Click();
        Assert.Equal(Button, _trail.PressedAt(Later));
    }

    private void Click()
    {
        _trail.Note(isPress: true, Button);
        _trail.Note(isPress: false, Button);
    }
}
