namespace Skarn.Client;

// Stand-ins until the branches that own these classes are merged. Delete this file then.

public static class IllegalWordDetection { public static bool IllegalWordsExistJudgement(string? text) => false; }
