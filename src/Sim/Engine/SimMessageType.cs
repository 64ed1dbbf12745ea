namespace Skarn.Sim;

/// <summary>Kind of a message to the mirror. The forms of their bytes stand in <c>SimEngine.Messages.cs</c>.</summary>
public enum SimMessageType
{
    begin = 0,
    pause = 1,
    resume = 2,
    end = 3,
    syncProto = 4,
    startBattle = 5,
    stepBattle = 6,
    stopBattle = 7,
    addObject = 8,
    removeObject = 9,
    objectAttr = 10,
    objectRecAdd = 11,      // never sent: records come with their object
    objectRecAddRow = 12,
    objectRecSetRow = 13,
    objectRecDelRow = 14,
    objectRecGrid = 15,
    objectRecClear = 16,
    stopAt = 17,
    stopRotate = 18,
    rotate = 19,            // never sent
    rotateTarget = 20,
    stopMove = 21,
    moveTarget = 22,
    rushTarget = 23,
    flyTarget = 24,
    custom = 25,
    count = 26,
}
