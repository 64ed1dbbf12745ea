namespace Skarn.Sim;

/// <summary>A key of several parts.</summary>
public readonly record struct DicKey<K1, K2>(K1 key1, K2 key2);

public readonly record struct DicKey<K1, K2, K3>(K1 key1, K2 key2, K3 key3);
