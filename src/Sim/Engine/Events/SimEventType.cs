namespace Skarn.Sim;

/// <summary>What handlers of <see cref="ISimEngine.RegEventCallback"/> can learn of, and the class of their arguments.</summary>
public enum SimEventType
{
    // Of the engine: logic type "engine".
    onStart = 0,                        // StartEventArgs
    onStop = 1,                         // EventArgs
    onFrame = 2,                        // FrameEventArgs

    // Of objects: their own logic type.
    onCreate = 3,                       // SimObjectEventArgs, before the view knows the object
    onAfterCreate = 4,                  // SimObjectEventArgs
    onDestroy = 5,                      // SimObjectEventArgs
    onRotated = 6,                      // SimObjectMovedEventArgs
    onBeginMove = 7,                    // SimObjectBeginMoveEventArgs
    onMoved = 8,                        // SimObjectMovedEventArgs
    onLocation = 9,                     // SimObjectEventArgs
    onGridChanged = 10,                 // SimObjectGridChangedEventArgs
    onCheckCollide = 11,                // SimObjectCheckCollideEventArgs
    onCollide = 12,                     // SimObjectCollideEventArgs
    onCheckSpring = 13,                 // SimObjectCheckSpringEventArgs
    onSpring = 14,                      // SimObjectSpringEventArgs
    onLeaveSpring = 15,                 // SimObjectSpringEventArgs
    onMoveDistanceThresholdValue = 16,  // SimObjectMoveDistanceThresholdValueEventArgs
    count = 17,
}
