/*
 * Stands in as a producer controller whose two dictionaries start empty and whose restore ignores
 * the state it is given.
 */
using Modules.HoleGame.Runtime.Controllers;

namespace Nelvora.Game.HoleGame.Producers;

/// <summary>Nothing on the board throws anything yet.</summary>
public sealed class NoProducers : IHoleGameProducerController
{
    public Dictionary<int, float> ActiveProducers { get; } = [];
    public Dictionary<int, ProducerItemState> ProducersState { get; } = [];
    public void RestoreProducerState(Dictionary<int, float> activeProducers) { }
}
