namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>The player's actions on a board. The key is the board's id.</summary>
public static class MergeGameEngineSignals
{
    public sealed class Click : IdentitySignal<string, ClickData>;
    public sealed class DoubleClick : IdentitySignal<string, BoardElementPosition>;
    public sealed class DragStart : IdentitySignal<string, DragData>;
    public sealed class DragEnd : IdentitySignal<string, DragData>;
    public sealed class Delete : IdentitySignal<string, BoardElementPosition>;

    /// <summary>Sent once a frame, for every board.</summary>
    public sealed class Tick : Signal;

    /// <summary>For developers and tests.</summary>
    public static class Cheats
    {
        /// <summary>Puts an item on the board that is being played. The game never sends it.</summary>
        public sealed class CreateBoardElement : Signal<string, CellType, BoardElementPosition>;

        /// <summary>Empties the boards that aren't being played. The game never sends it.</summary>
        public sealed class ClearBoard : Signal;
    }
}

/// <summary>The event should store its board now.</summary>
public sealed class SaveMergeEngineSnapshotSignal : IdentitySignal<string>;
