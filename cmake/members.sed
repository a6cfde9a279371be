# Members that a record has on this machine only: neither sent nor stored, compared or copied.
s|// @@protoc_insertion_point(class_scope:Proto.Com.EntryAttr)|int Count = 1;  // affixes merged into it|
s|// @@protoc_insertion_point(class_scope:Proto.Com.InstanceDropItem)|bool extraReward = false, isFirstReward = false;|
