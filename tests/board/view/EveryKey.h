#pragma once

namespace Testing {

/// A level file with every key of the format, in the order of writing. No optional key has its template's value.
inline constexpr const char* EVERY_KEY = R"({
    "Name": "Board", "Type": "ViewBoard", "DefaultSpawnSequencer": "SixGemOnlySequence",
    "InjectorSequencer": "TimeBombInjectorSequenceFiveToEightDropFour", "HasRandomSeed": "True", "RandomSeed": "-12",
    "OverrideNoScrambleList": "Bomb,Goal", "BoardWidthForCamera": "7.5", "UberGemUsed": "True", "LuckValue": "5",
    "CameraX": "0.5", "CameraY": "-1.25",
    "Children": [
        {"Name": "source", "Type": "ViewCell", "X": "-2", "Y": "3", "AllowDiagonalFills": "False",
         "IsSpawnpoint": "True", "IsButterflyEscape": "True", "IsAccordionCell": "True", "AllowSwap": "False",
         "LonerCellOkay": "True", "SpawnSequencerOverride": "FourGemOnlySequence"},
        {"Name": "exit", "Type": "ViewCell", "X": "-2", "Y": "2", "TeleportLinks": "5,1,6,1", "AlchemyState": "Lead",
         "AppendDescriptors": "Goal,Moustache", "IfUnlockedDestroyPiece": "DialogSequence:Level_Bombs",
         "Children": [
             {"Name": "bomb", "Type": "ViewPiece", "PieceType": "TimeBomb", "DetonationCount": "8", "WarningCount": "2"},
             {"Name": "mark", "Type": "PortalVisualization", "Direction": "3", "IsDestination": "True"}
         ]},
        {"Name": "void", "Type": "ViewCell", "X": "0", "Y": "0", "IfUnlockedDestroyPiece": "IUnlockableItem:Ticket",
         "Children": [
             {"Name": "hole", "Type": "ViewFixture", "FixtureType": "BlackHole", "UpCells": "1", "DownCells": "2",
              "LeftCells": "3", "RightCells": "4", "AutomagicTrigger": "True", "MovesPerExpansion": "5",
              "MovesPerContraction": "6", "InitialMoveCount": "7", "InitiallyExpanded": "True"}
         ]},
        {"Name": "ice", "Type": "ShuffleGroup", "Visualization": "Glacier", "MovementLayer": "2",
         "Children": [
             {"Name": "floe", "Type": "ViewCell", "X": "1", "Y": "-3",
              "ViewCellShuffle": {"ShuffleUniqueID": "0", "Teleport": "False", "IsOnlyVisual": "False",
                                  "UseAsShuffleLoopStart": "True", "Next": "1", "NextVisualOverride": "2"}},
             {"Name": "slot", "Type": "Shuffle", "X": "2", "Y": "-3", "ShuffleUniqueID": "1", "Teleport": "True",
              "IsOnlyVisual": "False", "UseAsShuffleLoopStart": "False", "OffScreen": "True",
              "PreviousVisualOverride": "2"},
             {"Name": "bend", "Type": "Shuffle", "X": "2", "Y": "-4", "ShuffleUniqueID": "2", "Teleport": "False",
              "IsOnlyVisual": "True", "UseAsShuffleLoopStart": "False"}
         ]},
        {"Name": "home", "Type": "GroupAnchor", "X": "3", "Y": "4", "AnchorUniqueID": "0",
         "Children": [
             {"Name": "cloud", "Type": "CellGroup", "DeltaLerpDurationZ": "0.25", "DeltaLerpDurationXY": "0.5",
              "TextureAnimKey": "3", "Anchors": "1,0", "HandlePosition": "0.5,-1,0",
              "Children": [
                  {"Name": "seat", "Type": "ViewCell", "X": "3", "Y": "4"},
                  {"Name": "mist", "Type": "ParticleSystem", "ParticlePosition": "3,4.5,0", "ParticleRotation": "0,0,0",
                   "ParticleScale": "2,1,1"}
              ]}
         ]},
        {"Name": "away", "Type": "GroupAnchor", "X": "-4", "Y": "4", "AnchorUniqueID": "1"},
        {"Name": "hatchery", "Type": "ButterflySpawn", "X": "0.5", "Y": "1", "SpawnSequencer": "FiveButterfliesSequence",
         "Cells": "void,exit", "IgnoreColorMatch": "True"}
    ]
})";

} // namespace Testing
