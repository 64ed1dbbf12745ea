namespace Skarn.Server;

/// <summary>A message ready for the wire: compressed and coded once for all who get it.</summary>
readonly record struct Packet(byte[] Body, bool Compressed);
