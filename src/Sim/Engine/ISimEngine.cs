namespace Skarn.Sim;

/// <summary>
/// The simulation of one battle, as the rule modules and the battle client see it. But for the life cycle and the clock, everything is called on the engine's own thread.
/// Operations answer false, -1, null or a Null id where an object is missing; they do not throw.
/// </summary>
public abstract class ISimEngine
{
    public static ISimEngine? Instance { get; private set; }

    public string clientVersion = "";

    /// <summary>Whether each frame leaves a digest of the whole state. Only for replays: it costs as much as the frame.</summary>
    public bool genFrameMd5s;

    /// <summary>Makes the one engine, or only gives an existing one the version.</summary>
    public static void Create(string clientVersion)
    {
        Instance ??= new SimEngine();
        Instance.clientVersion = clientVersion;
    }

    /// <summary>Forgets the engine without stopping it: call <see cref="Stop"/> first.</summary>
    public static void Release() => Instance = null;

    /// <summary>Adds a rule that says whether the first object may not share room with the second.</summary>
    public abstract void RegCollideCheck(Func<ObjectID, ObjectID, bool> func);

    /// <summary>
    /// Adds a handler (object? sender, args) for one event of all objects of a logic type, or of the engine itself ("engine").
    /// <see cref="SimEventType"/> names the class of the arguments.
    /// </summary>
    public abstract void RegEventCallback(string logicType, SimEventType eventType, Delegate handler);
    public abstract void UnRegEventCallback(string logicType, SimEventType eventType, Delegate handler);

    public abstract void SetSeed(int seed);

    /// <summary>The next random number from <paramref name="a"/> to below <paramref name="b"/>.</summary>
    public abstract int Range(int a, int b);

    public abstract bool IsEmptyLocation(ObjectID objId, int x, int z);

    /// <summary>Arms a timer that fires until it is removed. Its handler must be a named method: the name enters the digests.</summary>
    public abstract ObjectID AddHeartBeat(ObjectID objId, HeartBeatCallback callback, int sepTime, VarList paras);

    /// <summary>Arms a timer that fires <paramref name="maxTimes"/> times; 0 means without end.</summary>
    public abstract ObjectID AddHeartCount(ObjectID objId, HeartBeatCallback callback, int sepTime, int maxTimes, VarList paras);
    public abstract bool RemoveHeartBeat(ObjectID objId, HeartBeatCallback callback);
    public abstract bool RemoveHeartBeat(ObjectID hbId);
    public abstract bool ExistsHeartBeat(ObjectID objId, HeartBeatCallback callback);
    public abstract ObjectID GetHeartBeatId(ObjectID objId, HeartBeatCallback callback);
    public abstract void ResetHeartBeat(ObjectID hbId, int sepTime, int maxTimes);

    /// <summary>Whether the mirror was told to stand still while the engine catches up.</summary>
    public abstract bool clientPaused { get; }

    /// <summary>The battle's time in milliseconds: the only clock of the simulation.</summary>
    public abstract int tick { get; }
    public abstract int frame { get; }

    /// <summary>Milliseconds of one frame.</summary>
    public abstract int frameTick { get; }
    public abstract ILogger logger { get; set; }
    public abstract ISimFrameContainer frameContainer { get; set; }
    public abstract ISimSceneInfo sceneInfo { get; }

    public abstract bool Start(ISimSceneInfo sceneInfo, ISimClient simClient, int frameTime, object info);

    /// <summary>Ends the run and waits for the engine's thread.</summary>
    public abstract bool Stop();
    public abstract bool Pause();
    public abstract bool Resume();
    public abstract void SetLoadingScene(bool value);
    public abstract void StartBattle();
    public abstract void StepBattle(int step, string stepResult);
    public abstract void StopBattle(string battleResult);

    public abstract bool GetGrid(int x, int z, out Point grid);
    public abstract int GetGridIndex(Point grid);
    public abstract bool SetGridTag(Point grid, object content);

    /// <summary>The tag of a cell; the value false for a cell outside the grid.</summary>
    public abstract object? GetGridTag(Point grid);

    /// <summary>The cell's own list: read it only.</summary>
    public abstract List<ObjectID>? GetGridPlayers(Point grid);

    public abstract bool AddSimObjectProto(SimObjectType objType, string logicType, ObjectAttrContainer attributes, ObjectRecordContainer records);

    /// <summary>Makes the object of the player on this machine. <paramref name="initFunc"/> may refuse the new object.</summary>
    public abstract ObjectID CreateMainPlayer(int x, int y, int z, int angle, ISimCollide collide, Func<ObjectID, bool>? initFunc = null);
    public abstract ObjectID CreateSimObject(string logicType, Func<ObjectID, bool>? initFunc = null);
    public abstract ObjectID CreateSimObject(string logicType, int x, int y, int z, int angle, ISimCollide collide, bool forceCreatePos, Func<ObjectID, bool>? initFunc = null);
    public abstract ObjectID mainPlayer { get; }
    public abstract bool DeststroySimObject(ObjectID objId);
    public abstract bool ExistsSimObject(ObjectID objId);

    // A mask of kinds (SimObjectType) of 0 asks for all kinds.
    public abstract List<ObjectID>? GetRangeObject(ObjectID objId, int radius, int typeValue);
    public abstract List<ObjectID> GetRangeObjectByPoint(int x, int z, int radius, int typeValue);
    public abstract List<ObjectID>? GetRectangleObject(ObjectID objId, int angle, int dheight, int mindist, int maxdist, int width, int typeValue);
    public abstract List<ObjectID>? GetSectorObject(ObjectID objId, int angle, int maxdist, int damageAngle, int typeValue);

    /// <summary>Runs the addressee's handlers at once, then gives the command back to its pool.</summary>
    public abstract bool CommandToObject(SimCommand.Para para);
    public abstract bool AddCommandCallback(ObjectID objId, SimCommandID commandId, Action<SimCommand.Para> handler);
    public abstract bool RemoveCommandCallback(ObjectID objId, SimCommandID commandId, Action<SimCommand.Para> handler);

    /// <summary>Whether the object sets off area triggers.</summary>
    public abstract bool SetSpringer(ObjectID objId, bool value);

    /// <summary>Whether the object is an area trigger, and how far it reaches.</summary>
    public abstract bool SetBeSpring(ObjectID objId, bool value, int range = 0);

    /// <summary>The object's own shape, not a copy.</summary>
    public abstract ISimCollide? GetCollide(ObjectID objId);

    /// <summary>Sends the view a message of the rule modules.</summary>
    public abstract bool Custom(SimCustomID customId, VarList paras);

    /// <summary>Whether the way is free; if not, where it ends and which object is in it.</summary>
    public abstract bool CheckCollide(ObjectID objId, Point3 target, out Point3 arrive, out ObjectID collide);
    public abstract bool AddObstacleCircle(string circleKey, ObjectID center, Fix64 radius);
    public abstract bool AddObstacleCircle(string circleKey, Point3 center, Fix64 radius);
    public abstract bool RemoveObstacleCircle(string circleKey);

    public abstract bool StopAt(ObjectID objId, Point3 pos, int angle, bool clientImmediately, bool forceUpdate = false, bool samePosUpdate = false,
        bool checkCanMove = false, bool notMainPlayerSendClient = false, bool notAllPlayerSendClient = false);
    public abstract bool StopRotate(ObjectID objId, int angle, bool clientForceRotate = false);
    public abstract bool RotateTarget(ObjectID objId, int angle, int speed, bool clientForceRotate = false);
    public abstract bool RotateTarget(ObjectID objId, Point3 dirVector, int speed, bool clientForceRotate = false);
    public abstract bool StopMove(ObjectID objId);
    public abstract bool StopMove(ObjectID objId, Point3 pos, bool clientForceStop = false);
    public abstract bool StopRush(ObjectID objId);
    public abstract bool Move(ObjectID objId, int angle, int speed);
    public abstract bool MoveTarget(ObjectID objId, Point3 from, Point3 to, int speed);
    public abstract bool RushTarget(ObjectID objId, Point3 from, Point3 to, int speed, int aspeed, bool isHitBack = false);
    public abstract bool FlyTarget(ObjectID objId, Point3 from, Point3 to, int speed);

    public abstract string? GetLogicType(ObjectID objId);

    /// <summary>The object's kind; <see cref="SimObjectType.helper"/> when there is no such object.</summary>
    public abstract SimObjectType GetSimObjectType(ObjectID objId);
    public abstract Point3 GetPosition(ObjectID objId);
    public abstract int GetAngle(ObjectID objId);

    public abstract VarData QueryAttr(ObjectID objId, string attrName);
    public abstract bool SetAttr(ObjectID objId, string attrName, VarData value);
    public abstract bool ExistsAttr(ObjectID objId, string attrName);
    public abstract void AddAttrCallback(ObjectID objId, string attrName, Action<AttrCallbackPara> handler);
    public abstract void RemoveAttrCallback(ObjectID objId, string attrName, Action<AttrCallbackPara> handler);

    public abstract ObjectRecordReader GetRecord(ObjectID objId, string recName);
    public abstract bool ExistsRecord(ObjectID objId, string recName);

    /// <summary>Inserts a copy of the values before <paramref name="row"/>, or appends them when there is no such row. Gives the new row's index or -1.</summary>
    public abstract int AddRecordRowValues(ObjectID objId, string recName, int row, VarList rowValues);
    public abstract bool SetRecordRowValues(ObjectID objId, string recName, int row, VarList rowValues);
    public abstract bool SetRecordGrid(ObjectID objId, string recName, int row, int col, VarData value);
    public abstract bool RemoveRecordRow(ObjectID objId, string recName, int row);
    public abstract bool ClearRecord(ObjectID objId, string recName);
    public abstract int GetRecordRows(ObjectID objId, string recName);

    /// <summary>The stored row itself: neither change nor release it.</summary>
    public abstract VarList? QueryRecordRowValues(ObjectID objId, string recName, int row);
    public abstract VarData QueryRecordGrid(ObjectID objId, string recName, int row, int col);
    public abstract int FindRecordRow(ObjectID objId, string recName, int col, VarData value);

    /// <summary>Sets one bit of a record that has a single Int64 column, 64 bits to a row.</summary>
    public abstract bool SetRecordFlag(ObjectID objId, string recName, int pos);
    public abstract bool ClearRecordFlag(ObjectID objId, string recName, int pos);

    public abstract MoveType GetMoveType(ObjectID objId);
    public abstract RotateType GetRotateType(ObjectID objId);

    /// <summary>The heading of the present or last motion.</summary>
    public abstract int GetMoveAngle(ObjectID objId);

    /// <summary>The heading at which the present turn ends; who does not turn has it already.</summary>
    public abstract int GetTargetAngle(ObjectID objId);
    public abstract void SetMoveDistanceThresholdValue(ObjectID objId, int value);

    public abstract bool SearchLocationBig(ObjectID objId, Point3 pos, out Point3 location);
    public abstract bool SearchLocation(ObjectID objId, Point3 pos, out Point3 location);
    public abstract void GetRandomMoveTarget(int sx, int sy, int sz, int minRange, int maxRange, out int x, out int y, out int z);
    public abstract void GetRandomLocation(int sx, int sy, int sz, int minRange, int maxRange, out int x, out int y, out int z);
    public abstract bool TraceMove(int srcRadius, int sx, int sy, int sz, int tx, int ty, int tz);
    public abstract bool TraceFly(int sx, int sy, int sz, int tx, int ty, int tz);

    /// <summary>Whether the way along the ground crosses no obstacle circle.</summary>
    public abstract bool TraceDynamicObstacle(int sx, int sz, int tx, int tz, bool needGetArrivePos, out Point3 arrivePos);

    public abstract bool SetCollideTerrain(ObjectID objId, bool value);
    public abstract bool GetCollideTerrain(ObjectID objId);
    public abstract bool SetCollideCircle(ObjectID objId, bool value);

    public abstract SimEngineThreadState GetThreadState();

    // Other threads ask for these only while the engine rests.
    public abstract List<ObjectID> GetObjects();

    /// <summary>The engine's own list: read it only.</summary>
    public abstract List<ObjectID>? GetObjectsByLogicType(string type);
    public abstract string QueryInfo(SimEngineInfoType type, string para);
}
