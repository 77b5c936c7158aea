using Nelvora.Engine.Boards;

namespace Modules.HoleGame.Runtime.Data;

/// <summary>Draws a further mesh of an item.</summary>
public sealed record MeshViewComponents(BoardMesh Mesh);
