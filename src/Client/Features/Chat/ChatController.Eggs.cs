namespace Crownmere;

/// <remarks>Golden eggs, which a lord gives to his allies and which each of them opens for a share.</remarks>
public sealed partial class ChatController
{
    /// <summary>The kind of card that an egg comes with.</summary>
    public const string GoldenEgg = "chat_gift";
}
