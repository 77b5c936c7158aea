using MessagePack;

namespace Quillfen.Nelvora.MergeGameEngine.Runtime;

/// <summary>A board as it is stored.</summary>
[MessagePackObject]
public sealed record MergeGameEngineSnapshot([property: Key(0)] MergeGameEntity[] Entities, [property: Key(1)] int LastEntityId);
