namespace Nelvora.Backend.Topics;

/// <summary>
/// A part of the game that devices talk to. Derive a class and it is served; what it changes in the database is kept
/// together with the letter's receipt, or not at all.
/// </summary>
internal abstract class Topic
{
    public abstract string Name { get; }

    public abstract void Receive(Call call);
}
