namespace Nelvora.Engine.Hosting;

/// <summary>The fixed points of a frame, in their order.</summary>
public enum FramePhase
{
    /// <summary>Touches and keys are read.</summary>
    Input,
    /// <summary>Physics steps that are due.</summary>
    Physics,
    /// <summary>Tasks that waited for this frame or for other threads go on.</summary>
    Resume,
    /// <summary>Components, then motion.</summary>
    EachFrame,
    /// <summary>The container's tickables.</summary>
    Tick,
    /// <summary>Late callbacks, layout, writes of changed models.</summary>
    AfterFrame,
    /// <summary>The board.</summary>
    Draw,
    /// <summary>Draws the canvases, which are above the board.</summary>
    DrawCanvases,
    /// <summary>Code that waits for the end of the frame; destroyed objects go.</summary>
    EndOfFrame,
}
