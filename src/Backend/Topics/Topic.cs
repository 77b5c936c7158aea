namespace Nelvora.Backend.Topics;

/// <summary>
/// A part of the game that devices talk to. Each derived class is served automatically. Its changes in the database are stored together
/// with the message's receipt, or not at all.
/// </summary>
internal abstract class Topic
{
    public abstract string Name { get; }

    public abstract void Receive(Call call);
}
