namespace Crownmere.Server;

/// <summary>What a game of the festival knows of a player and of the time.</summary>
/// <param name="Book">What he has done in it.</param>
/// <param name="Number">The festival's, from 0.</param>
/// <param name="Start">When the festival began.</param>
/// <param name="End">When play ends.</param>
/// <param name="Coin">What the festival's market takes.</param>
public sealed record FestivalGame(JsonTree Book, int Number, long Start, long End, string Coin);
